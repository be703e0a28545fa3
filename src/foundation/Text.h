#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Small operations on UTF-8 texts. None of them follows the machine's locale.
namespace zub {

// Blanks, tabs and line breaks.
bool IsBlank(char c);
std::string_view Trim(std::string_view text);
// Lower and upper case of all letters that have one, not only the English ones.
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
// The first letter of each word large, the others small; words wholly in large letters stay.
std::string ToTitleCase(std::string_view text);
bool EqualsIgnoreCase(std::string_view a, std::string_view b);
std::string ReplaceAll(std::string text, std::string_view what, std::string_view by);
// Keeps empty pieces, so an empty text gives one.
std::vector<std::string_view> Split(std::string_view text, char separator);
std::string Join(const std::vector<std::string>& texts, std::string_view separator);

// Whole numbers: optional sign and decimal digits, blanks around them allowed. Throws a FormatError.
std::int32_t ParseInt(std::string_view text);
// For texts that may be something else as well.
std::optional<std::int32_t> TryParseInt(std::string_view text);
std::int64_t ParseLong(std::string_view text);
// "." is the decimal point. Throws a FormatError.
double ParseDouble(std::string_view text);
float ParseFloat(std::string_view text);
// "true" or "false" in any letter case, blanks around it allowed. Throws a FormatError.
bool ParseBool(std::string_view text);

// The shortest decimal text that reads back as the same number.
std::string NumberText(double value);
std::string NumberText(float value);

} // namespace zub

#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// UTF-8 texts letter by letter.
namespace zub {

// What stands in for bytes that are no valid UTF-8.
inline constexpr char32_t ReplacementLetter = 0xFFFD;

// The code point that begins at `at`, which moves behind it. A damaged sequence gives ReplacementLetter and
// moves by one byte.
char32_t NextCodePoint(std::string_view text, std::size_t& at);
void AppendUtf8(std::string& text, char32_t letter);

std::u32string ToLetters(std::string_view text);
std::string FromLetters(std::u32string_view letters);

char32_t ToLower(char32_t letter);
char32_t ToUpper(char32_t letter);

// How long the text is in units of 16 bits: what servers and stored limits count.
std::size_t Utf16Length(std::string_view text);
// The byte behind the first `units` units of 16 bits; never inside a letter.
std::size_t Utf16Offset(std::string_view text, std::size_t units);

} // namespace zub

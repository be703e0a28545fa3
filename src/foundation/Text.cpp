/*
 * Cuts, joins and replaces texts and converts between numbers and their text. The number parsers
 * share tryParse, which gives nothing for a bad text; parse turns that into a FormatError. Both
 * forms of NumberText share print.
 */
#include "foundation/Text.h"

#include "foundation/Errors.h"

#include <charconv>
#include <cmath>

namespace zub {

bool IsBlank(char c) {
    return c == ' ' || (c >= '\t' && c <= '\r');
}

// The result is a view into the caller's text and must not outlive it. The same holds for the
// pieces of Split.
std::string_view Trim(std::string_view text) {
    while (!text.empty() && IsBlank(text.front())) text.remove_prefix(1);
    while (!text.empty() && IsBlank(text.back())) text.remove_suffix(1);
    return text;
}

std::string ReplaceAll(std::string text, std::string_view what, std::string_view by) {
    // An empty text is found at every position, so the loop below would never end.
    if (what.empty()) return text;
    // The search goes on behind what was inserted, so a replacement that contains the searched
    // text is not replaced again: "a" by "aa" turns "aa" into "aaaa".
    for (std::size_t at = text.find(what); at != std::string::npos; at = text.find(what, at + by.size()))
        text.replace(at, what.size(), by);
    return text;
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> pieces;
    for (std::size_t end; (end = text.find(separator)) != std::string_view::npos; text.remove_prefix(end + 1))
        pieces.push_back(text.substr(0, end));
    pieces.push_back(text);
    return pieces;
}

std::string Join(const std::vector<std::string>& texts, std::string_view separator) {
    std::string joined;
    for (std::size_t i = 0; i < texts.size(); ++i) {
        if (i > 0) joined += separator;
        joined += texts[i];
    }
    return joined;
}

namespace {

template <class Number>
std::optional<Number> tryParse(std::string_view text) {
    std::string_view digits = Trim(text);
    // std::from_chars takes no plus sign. "+-5" keeps its plus and is thereby refused instead of
    // being read as -5.
    if (digits.starts_with('+') && !digits.starts_with("+-")) digits.remove_prefix(1);
    Number number{};
    const char* end = digits.data() + digits.size();
    auto [stop, error] = std::from_chars(digits.data(), end, number);
    // Number types that are too small for the value report an error, and a stop before the end
    // means that something follows the number, as in "12x".
    return digits.empty() || error != std::errc{} || stop != end ? std::nullopt : std::optional(number);
}

template <class Number>
Number parse(std::string_view text, const char* kind) {
    if (const std::optional<Number> number = tryParse<Number>(text)) return *number;
    throw FormatError("\"" + std::string(text) + "\" is not " + kind);
}

template <class Number>
std::string print(Number value) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
    // Enough for either format: a double needs at most 17 digits, and the limits of plain keep the
    // zeros few.
    char text[40];
    // Everyday sizes are written out; only the very large and very small get an exponent.
    bool plain = value == 0 || (std::abs(value) >= Number(1e-5) && std::abs(value) < Number(1e15));
    auto format = plain ? std::chars_format::fixed : std::chars_format::scientific;
    // Without a precision, std::to_chars gives the fewest digits that read back as the same value
    // of this type, so a float of 0.1 gives "0.1". 1500 is written out, while 1e20 becomes
    // "1e+20".
    return {text, std::to_chars(text, text + sizeof text, value, format).ptr};
}

} // namespace

std::int32_t ParseInt(std::string_view text) {
    return parse<std::int32_t>(text, "a whole number");
}
std::optional<std::int32_t> TryParseInt(std::string_view text) {
    return tryParse<std::int32_t>(text);
}
std::int64_t ParseLong(std::string_view text) {
    return parse<std::int64_t>(text, "a whole number");
}
double ParseDouble(std::string_view text) {
    return parse<double>(text, "a number");
}
float ParseFloat(std::string_view text) {
    return parse<float>(text, "a number");
}

bool ParseBool(std::string_view text) {
    std::string_view word = Trim(text);
    if (EqualsIgnoreCase(word, "true")) return true;
    if (EqualsIgnoreCase(word, "false")) return false;
    throw FormatError("\"" + std::string(text) + "\" is neither true nor false");
}

std::string NumberText(double value) {
    return print(value);
}
std::string NumberText(float value) {
    return print(value);
}

} // namespace zub

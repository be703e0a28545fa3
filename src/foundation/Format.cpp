#include "foundation/Format.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "foundation/Unicode.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace zub {

namespace {

// How a number is written: digits before and after the decimal point, with or without groups of three.
struct NumberPattern {
    int MinWhole = 1;
    int MinDecimals = 0;
    int MaxDecimals = 0;
    bool IsGrouped = false;
};

[[noreturn]] void unknownFormat(std::string_view format) {
    throw FormatError("Unknown number format \"" + std::string(format) + "\"");
}

NumberPattern readPattern(std::string_view format) {
    if (format.find_first_not_of("0#,.") != std::string_view::npos) unknownFormat(format);
    const std::size_t point = std::min(format.find('.'), format.size());
    const std::string_view whole = format.substr(0, point), decimals = format.substr(point);
    return {static_cast<int>(std::ranges::count(whole, '0')),
            static_cast<int>(std::ranges::count(decimals, '0')),
            static_cast<int>(decimals.size()) - (decimals.empty() ? 0 : 1), whole.find(',') != whole.npos};
}

NumberPattern patternOf(std::string_view format) {
    const char kind = format[0];
    if (std::string_view("NFD").find(kind) == std::string_view::npos) return readPattern(format);
    const std::string_view digits = format.substr(1);
    if (digits.size() > 2 || digits.find_first_not_of("0123456789") != digits.npos) unknownFormat(format);
    const int count = digits.empty() ? (kind == 'D' ? 1 : 2) : ParseInt(digits);
    if (kind == 'D') return {.MinWhole = std::max(count, 1)};
    return {.MinDecimals = count, .MaxDecimals = count, .IsGrouped = kind == 'N'};
}

// Cuts plain decimal digits to so many behind the point, rounding halves up.
void roundDigits(std::string& whole, std::string& decimals, int count) {
    if (static_cast<int>(decimals.size()) <= count) return;
    const bool up = decimals[count] >= '5';
    decimals.resize(count);
    if (!up) return;
    std::string all = "0" + whole + decimals;
    std::size_t last = all.size() - 1;
    while (all[last] == '9') all[last--] = '0';
    ++all[last];
    decimals = all.substr(all.size() - count);
    whole = all.substr(0, all.size() - count);
}

std::string applyPattern(std::string digits, const NumberPattern& pattern) {
    const bool negative = digits.starts_with('-');
    if (negative) digits.erase(0, 1);
    const std::size_t point = std::min(digits.find('.'), digits.size());
    std::string whole = digits.substr(0, point);
    std::string decimals = point < digits.size() ? digits.substr(point + 1) : "";
    roundDigits(whole, decimals, pattern.MaxDecimals);

    whole.erase(0, std::min(whole.find_first_not_of('0'), whole.size()));
    if (static_cast<int>(whole.size()) < pattern.MinWhole)
        whole.insert(0, pattern.MinWhole - whole.size(), '0');
    while (static_cast<int>(decimals.size()) > pattern.MinDecimals && decimals.back() == '0')
        decimals.pop_back();
    if (static_cast<int>(decimals.size()) < pattern.MinDecimals) decimals.resize(pattern.MinDecimals, '0');
    if (pattern.IsGrouped)
        for (int at = static_cast<int>(whole.size()) - 3; at > 0; at -= 3) whole.insert(at, 1, ',');

    std::string text = decimals.empty() ? whole : whole + "." + decimals;
    const bool isZero = text.find_first_not_of("0.,") == std::string::npos;
    return negative && !isZero ? "-" + text : text;
}

std::string hexadecimal(std::uint64_t value, std::string_view format) {
    char digits[16];
    std::string text(digits, std::to_chars(digits, digits + sizeof digits, value, 16).ptr);
    const std::size_t width = format.size() > 1 ? ParseInt(format.substr(1)) : 1;
    if (text.size() < width) text.insert(0, width - text.size(), '0');
    return format[0] == 'X' ? ToUpper(text) : text;
}

template <class Number>
std::string formatFraction(Number value, std::string_view format) {
    if (format.empty() || !std::isfinite(value)) return NumberText(value);
    char digits[400]; // the largest double has 309
    const auto end = std::to_chars(digits, digits + sizeof digits, value, std::chars_format::fixed).ptr;
    return applyPattern({digits, end}, patternOf(format));
}

} // namespace

std::string FormatNumber(double value, std::string_view format) {
    return formatFraction(value, format);
}

std::string FormatNumber(std::int64_t value, std::string_view format) {
    if (format.empty()) return std::to_string(value);
    if (format[0] == 'X' || format[0] == 'x') {
        // Negative numbers that fit show the 32 bits that they are stored in.
        const bool fits = value == static_cast<std::int32_t>(value);
        return hexadecimal(fits ? static_cast<std::uint32_t>(value) : static_cast<std::uint64_t>(value),
                           format);
    }
    return applyPattern(std::to_string(value), patternOf(format));
}

std::string FormatArgument::Text(std::string_view format) const {
    struct Printer {
        std::string_view Format;
        std::string operator()(std::string_view text) const { return std::string(text); }
        std::string operator()(const std::string& text) const { return text; }
        std::string operator()(bool value) const { return value ? "True" : "False"; }
        std::string operator()(std::int64_t value) const { return FormatNumber(value, Format); }
        std::string operator()(float value) const { return formatFraction(value, Format); }
        std::string operator()(double value) const { return formatFraction(value, Format); }
    };
    return std::visit(Printer{format}, value_);
}

namespace {

// The text of one placeholder, given without its braces: number[,width][:format].
std::string fill(std::string_view placeholder, std::initializer_list<FormatArgument> arguments) {
    const std::size_t colon = std::min(placeholder.find(':'), placeholder.size());
    const std::string_view format = colon < placeholder.size() ? placeholder.substr(colon + 1) : "";
    const std::string_view head = placeholder.substr(0, colon);
    const std::size_t comma = std::min(head.find(','), head.size());
    const int number = ParseInt(head.substr(0, comma));
    if (number < 0 || number >= static_cast<int>(arguments.size()))
        throw FormatError("There is no argument for {" + std::string(placeholder) + "}");

    std::string text = arguments.begin()[number].Text(format);
    if (comma == head.size()) return text;
    const int width = std::clamp(ParseInt(head.substr(comma + 1)), -10'000, 10'000);
    const int missing = std::abs(width) - static_cast<int>(Utf16Length(text));
    if (missing > 0) text.insert(width < 0 ? text.size() : 0, missing, ' ');
    return text;
}

} // namespace

std::string FormatWith(std::string_view format, std::initializer_list<FormatArgument> arguments) {
    std::string text;
    while (true) {
        const std::size_t brace = std::min(format.find_first_of("{}"), format.size());
        text += format.substr(0, brace);
        if (brace == format.size()) return text;
        format.remove_prefix(brace + 1);
        if (format.starts_with(format.data()[-1])) { // doubled: the brace itself
            text += format[0];
            format.remove_prefix(1);
            continue;
        }
        const std::size_t end = format.find('}');
        if (format.data()[-1] == '}' || end == std::string_view::npos)
            throw FormatError("A brace of the format has no partner");
        text += fill(format.substr(0, end), arguments);
        format.remove_prefix(end + 1);
    }
}

} // namespace zub

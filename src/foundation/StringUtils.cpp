/*
 * Makes ids from names by replacing single characters, and spells out numbers by recursion. words
 * goes through the scales from millions down and calls itself for the count before each scale
 * word.
 */
#include "foundation/StringUtils.h"

#include "foundation/Text.h"

#include <cstdint>

namespace zub::StringUtils {

std::string NameToStringId(std::string_view name) {
    std::string id = ToLower(Trim(name));
    for (char& c : id)
        if (std::string_view(" !'-,").find(c) != std::string_view::npos) c = '_';
    return id;
}

namespace {

constexpr const char* units[] = {"zero",    "one",     "two",       "three",    "four",
                                 "five",    "six",     "seven",     "eight",    "nine",
                                 "ten",     "eleven",  "twelve",    "thirteen", "fourteen",
                                 "fifteen", "sixteen", "seventeen", "eighteen", "nineteen"};
constexpr const char* tens[] = {"zero",  "ten",   "twenty",  "thirty", "forty",
                                "fifty", "sixty", "seventy", "eighty", "ninety"};

struct Scale {
    std::int64_t Size;
    const char* Word;
};
// The order matters: each scale leaves a rest below its own size for the next one.
constexpr Scale scales[] = {{1'000'000, " million "}, {1000, " thousand "}, {100, " hundred "}};

// For 1342 the scales give "one thousand three hundred " and leave 42, which adds "and forty-two".
std::string words(std::int64_t number) {
    if (number == 0) return "zero";
    // With 64 bits even the smallest int can be negated.
    if (number < 0) return "minus " + words(-number);
    std::string text;
    for (const Scale& scale : scales) {
        if (number < scale.Size) continue;
        text += words(number / scale.Size) + scale.Word;
        number %= scale.Size;
    }
    if (number == 0) return text;
    // The rest is 1 to 99 here. A number below 100 has no scale word before it and so gets no
    // "and".
    if (!text.empty()) text += "and ";
    if (number < 20) return text + units[number];
    text += tens[number / 10];
    if (number % 10 > 0) text += std::string("-") + units[number % 10];
    return text;
}

} // namespace

std::string NumberToWords(int number) {
    return words(number);
}

} // namespace zub::StringUtils

#pragma once

#include "foundation/DateTime.h"
#include "foundation/ObjectExtensions.h"

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

// Texts, numbers and dates as the screens show them. Lengths count 16-bit units, as the game's server does.
namespace zub::CommonUtils {

// Replaces the tokens of rules texts, such as "{gold}", by the tags of their icons.
std::string TextIconsMatcher(std::string text);
// The name of a card's picture bundle: "Zara, Wise-One" is "zara,_wise_one".
std::string GetBundleName(std::string_view cardName);

std::string FirstLetterToUpper(std::string_view text);
std::string ReverString(std::string_view text);
// Shortens a longer text to this length, the postfix included.
std::string StringMaxLength(std::string_view text, int maxLength, std::string_view postFix);

// Joins the lines of a text, also those that are written as \n and \r, with nothing between them.
std::string RemoveCarriageReturn(std::string_view text);
// Breaks a text, preferably between words, into lines of at most this many letters.
std::string WordWrap(std::string_view text, int width);
// How many letters from `pos` on to put on a line of at most `max`.
int BreakLine(std::u32string_view text, int pos, int max);

// 1234567 is "1 234 567"; with `needK`, long numbers lose their last group: "1 234K".
std::string PointsToFormatString(int points, bool needK);

DateTime ToMidnight(DateTime time);
// A coarse count of hours within a year.
int GetHours(DateTime date);

// Never below `min`, even when `max` is.
template <class Number>
Number RealClamp(Number value, Number min, Number max) {
    return std::clamp(value, min, std::max(max, min));
}
// What is no number becomes the limit.
template <class Number>
Number ClampLow(Number value, Number min) {
    return value >= min ? value : min;
}
template <class Number>
Number ClampHigh(Number value, Number max) {
    return value < max ? value : max;
}
template <class Number>
bool IsBetween(Number number, Number lower, Number upper, bool inclusive) {
    return inclusive ? lower <= number && number <= upper : lower < number && number < upper;
}
// Whether two numbers differ by no more than `accuracy`.
bool AlmostEqual(float a, float b, float accuracy);

// 32 hexadecimal digits. Tells files apart; protects nothing.
std::string Md5Sum(std::string_view text);
std::string Base64Encode(std::string_view text);
std::string Base64Decode(std::string_view text);

// A copy of the list without the first element that is equal.
template <class T>
std::vector<T> Without(std::vector<T> list, const T& element) {
    auto found = std::find(list.begin(), list.end(), element);
    if (found != list.end()) list.erase(found);
    return list;
}

// A deep copy of a record, made of its members alone.
template <class T>
T CloneByJson(const T& source) {
    return ObjectExtensions::DeSerializeJson<T>(ObjectExtensions::SerializeJson(source));
}

} // namespace zub::CommonUtils

/*
 * Compares two names code point by code point. The first difference in weight decides at once,
 * while the first differences in accent and in case are only remembered. They count when both
 * names end together; otherwise the shorter one, being the beginning of the other, comes first.
 */
#include "foundation/TextOrder.h"

#include "foundation/Unicode.h"

#include <compare>

namespace zub {

namespace {

// The plain letters behind 0xC0 to 0xFF; a blank where the letter stands for itself.
constexpr char unaccented[] = "aaaaaa ceeeeiiii nooooo ouuuuy  aaaaaa ceeeeiiii nooooo ouuuuy y";

char32_t withoutAccent(char32_t smallLetter) {
    if (smallLetter < 0xC0 || smallLetter > 0xFF || unaccented[smallLetter - 0xC0] == ' ') return smallLetter;
    return static_cast<unsigned char>(unaccented[smallLetter - 0xC0]);
}

bool isPunctuation(char32_t letter) {
    const bool isAsciiLetter = letter >= 'a' && letter <= 'z';
    // Digits would pass as punctuation here, so weightOf picks them out before it asks.
    return letter < 0xC0 ? !isAsciiLetter : letter >= 0x2000 && letter < 0x2070;
}

// What decides first: the kind of letter, then the letter without accent and case.
struct Weight {
    // The comparison goes by order of declaration, so Kind has to stay before Letter.
    int Kind;
    char32_t Letter;
    auto operator<=>(const Weight&) const = default;
};

Weight weightOf(char32_t smallLetter) {
    if (smallLetter >= '0' && smallLetter <= '9') return {1, smallLetter};
    return {isPunctuation(smallLetter) ? 0 : 2, withoutAccent(smallLetter)};
}

int sign(std::strong_ordering order) {
    return order < 0 ? -1 : order > 0 ? 1 : 0;
}

} // namespace

int CompareNames(std::string_view a, std::string_view b) {
    int accents = 0, letterCase = 0;
    std::size_t inA = 0, inB = 0;
    while (inA < a.size() && inB < b.size()) {
        const char32_t letterA = NextCodePoint(a, inA), letterB = NextCodePoint(b, inB);
        if (letterA == letterB) continue;
        const char32_t smallA = ToLower(letterA), smallB = ToLower(letterB);
        if (const auto order = weightOf(smallA) <=> weightOf(smallB); order != 0) return sign(order);
        // For "Zoe" and "zoë" the first letters set letterCase to 1 and the last ones set accents
        // to -1. Accents go first, so the result is -1.
        if (accents == 0) accents = sign(smallA <=> smallB);
        if (letterCase == 0 && smallA == smallB) letterCase = letterA == smallA ? -1 : 1;
    }
    if (inA < a.size() || inB < b.size()) return inA < a.size() ? 1 : -1;
    return accents != 0 ? accents : letterCase;
}

} // namespace zub

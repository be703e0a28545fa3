/*
 * Changes and compares the case of UTF-8 text by a fixed table, independent of the machine's
 * locale. Texts are decoded one code point at a time, mapped by the single-letter functions and
 * encoded again. Title case and the comparison build on the same letter functions, so a letter
 * outside the table counts as having no case.
 */
#include "foundation/Text.h"
#include "foundation/Unicode.h"

#include <algorithm>

namespace zub {

namespace {

// Letters whose other case lies a fixed way off, for the scripts that names and texts are written in.
struct CaseRange {
    char32_t First;
    // Inclusive, and like First an upper case bound; in an alternating range it may be a lower
    // case letter.
    char32_t Last;
    // From upper to lower case; 1 means that upper and lower case letters alternate, beginning with First.
    int ToLower;
};

// Must stay sorted by First without overlaps: ToLower stops at the first range that begins beyond
// the letter.
constexpr CaseRange upperCase[] = {
    {U'A', U'Z', 32},     {0x00C0, 0x00D6, 32}, {0x00D8, 0x00DE, 32}, {0x0100, 0x012F, 1},
    {0x0132, 0x0137, 1},  {0x0139, 0x0148, 1},  {0x014A, 0x0177, 1},  {0x0178, 0x0178, 0x00FF - 0x0178},
    {0x0179, 0x017E, 1},  {0x0386, 0x0386, 38}, {0x0388, 0x038A, 37}, {0x038C, 0x038C, 64},
    {0x038E, 0x038F, 63}, {0x0391, 0x03A1, 32}, {0x03A3, 0x03AB, 32}, {0x0400, 0x040F, 80},
    {0x0410, 0x042F, 32}, {0x0460, 0x0481, 1},  {0x048A, 0x04BF, 1},  {0x0531, 0x0556, 48},
    {0x1E00, 0x1E95, 1},  {0x1EA0, 0x1EFF, 1},
};

bool isAlternating(const CaseRange& range) {
    return range.ToLower == 1;
}

template <char32_t (*Convert)(char32_t)>
std::string convert(std::string_view text) {
    std::string converted;
    converted.reserve(text.size());
    for (std::size_t at = 0; at < text.size();) {
        std::size_t begin = at;
        char32_t letter = NextCodePoint(text, at);
        char32_t other = Convert(letter);
        // Unchanged letters keep their original bytes instead of being encoded anew.
        if (other == letter)
            converted += text.substr(begin, at - begin);
        else
            AppendUtf8(converted, other);
    }
    return converted;
}

} // namespace

char32_t ToLower(char32_t letter) {
    for (const CaseRange& range : upperCase) {
        if (letter < range.First) return letter;
        if (letter > range.Last) continue;
        // An even distance from First is upper case: 0x0139 becomes 0x013A, while 0x013A has
        // distance 1 and stays.
        if (isAlternating(range)) return letter + ((letter - range.First) % 2 == 0 ? 1 : 0);
        return letter + range.ToLower;
    }
    return letter;
}

char32_t ToUpper(char32_t letter) {
    if (letter == 0x03C2) return 0x03A3; // the sigma that ends a word
    for (const CaseRange& range : upperCase) {
        // No early stop as in ToLower, because the shifted ranges are not in order: 0x0178 has its
        // lower case at 0x00FF, below the ranges before it.
        if (isAlternating(range)) {
            if (letter >= range.First && letter <= range.Last)
                return letter - ((letter - range.First) % 2 == 1 ? 1 : 0);
        } else if (letter >= range.First + range.ToLower && letter <= range.Last + range.ToLower) {
            return letter - range.ToLower;
        }
    }
    return letter;
}

std::string ToLower(std::string_view text) {
    // The template parameter's type picks the overload for single letters.
    return convert<ToLower>(text);
}
std::string ToUpper(std::string_view text) {
    return convert<ToUpper>(text);
}

// Splits at blanks, which are copied unchanged, and leaves words without lower case letters alone:
// "hELLO NASA" becomes "Hello NASA".
std::string ToTitleCase(std::string_view text) {
    std::string titled;
    while (!text.empty()) {
        const auto end = std::find_if(text.begin(), text.end(), IsBlank);
        std::string_view word = text.substr(0, end - text.begin());
        text.remove_prefix(word.size());
        // An empty word comes from a leading or repeated blank; it must not reach the branch that
        // decodes a first letter.
        if (const std::string small = ToLower(word); word.empty() || ToUpper(word) == word) {
            titled += word;
        } else {
            std::size_t second = 0;
            // Moves `second` past the first letter, however many bytes that takes, so that the
            // rest can be appended from there.
            AppendUtf8(titled, ToUpper(NextCodePoint(small, second)));
            titled += std::string_view(small).substr(second);
        }
        if (text.empty()) break;
        titled += text.front();
        text.remove_prefix(1);
    }
    return titled;
}

bool EqualsIgnoreCase(std::string_view a, std::string_view b) {
    std::size_t inA = 0, inB = 0;
    while (inA < a.size() && inB < b.size())
        if (ToLower(NextCodePoint(a, inA)) != ToLower(NextCodePoint(b, inB))) return false;
    // Both must be used up: "ab" against "abc" leaves the loop without a difference but is not
    // equal.
    return inA == a.size() && inB == b.size();
}

} // namespace zub

/*
 * Shapes texts, numbers and dates for display and for use as names. Functions that reorder or wrap
 * letters widen UTF-8 to code points first and narrow it again at the end, so no letter is torn
 * apart; StringMaxLength counts UTF-16 units instead. WordWrap joins the lines with
 * RemoveCarriageReturn and then asks BreakLine for the length of one line after another.
 */
#include "foundation/CommonUtils.h"

#include "foundation/Base64.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "foundation/Text.h"
#include "foundation/Unicode.h"

#include <cmath>
#include <openssl/evp.h>

namespace zub::CommonUtils {

std::string TextIconsMatcher(std::string text) {
    struct Icon {
        std::string_view Token;
        int Number;
    };
    static constexpr Icon icons[] = {{"{expend}", 0}, {"{offence}", 8}, {"{defense}", 2},
                                     {"{arrow}", 1},  {"{gold}", 3},    {"{evil}", 4},
                                     {"{wild}", 5},   {"{sage}", 6},    {"{good}", 7}};
    for (const Icon& icon : icons)
        text = ReplaceAll(std::move(text), icon.Token,
                          Format("<sprite=\"tutorial_icons\" name=\"tutorial_icons_{0}\">", icon.Number));
    return text;
}

std::string GetBundleName(std::string_view cardName) {
    std::string name;
    for (std::size_t i = 0; i < cardName.size(); ++i) {
        const char letter = cardName[i];
        // A run of blanks gives one underscore, but other signs are not merged with it: "St. Ives"
        // becomes "st__ives".
        if (IsBlank(letter) && i > 0 && IsBlank(cardName[i - 1])) continue;
        name += IsBlank(letter) || letter == '\'' || letter == '-' || letter == '.' ? '_' : letter;
    }
    return ToLower(name);
}

std::string FirstLetterToUpper(std::string_view text) {
    if (text.empty()) return {};
    std::size_t second = 0;
    std::string upper;
    // NextCodePoint moves `second` past the first letter, which may take several bytes, so it has
    // to run before the rest is appended.
    AppendUtf8(upper, ToUpper(NextCodePoint(text, second)));
    return upper.append(text.substr(second));
}

std::string ReverString(std::string_view text) {
    std::u32string letters = ToLetters(text);
    std::reverse(letters.begin(), letters.end());
    return FromLetters(letters);
}

std::string StringMaxLength(std::string_view text, int maxLength, std::string_view postFix) {
    if (static_cast<int>(Utf16Length(text)) <= maxLength) return std::string(text);
    const int kept = maxLength - static_cast<int>(Utf16Length(postFix));
    // Only texts that are too long get here, so a short text passes even with an oversized
    // postfix. A limit of 10 with "..." keeps 7 units.
    if (kept < 0) throw OutOfRangeError("The postfix is longer than the text may be");
    return std::string(text.substr(0, Utf16Offset(text, kept))).append(postFix);
}

std::string RemoveCarriageReturn(std::string_view text) {
    // Written-out breaks become real ones first, so that one pass removes both. Trim comes before
    // that, so blanks in front of a written-out break at the end stay.
    std::string joined = ReplaceAll(ReplaceAll(std::string(Trim(text)), "\\n", "\n"), "\\r", "\r");
    std::erase_if(joined, [](char letter) { return letter == '\n' || letter == '\r'; });
    return joined;
}

namespace {

bool isBlank(char32_t letter) {
    // The range check must come first: the cast alone would turn U+0120 into 0x20, a space.
    return letter < 0x80 && IsBlank(static_cast<char>(letter));
}

} // namespace

int BreakLine(std::u32string_view text, int pos, int max) {
    // The search below starts at pos + max, so a letter must exist there. WordWrap calls only
    // while more than `width` letters are left.
    if (pos < 0 || max < 0 || text.size() <= static_cast<std::size_t>(pos) + max)
        throw OutOfRangeError("The line ends within the text's last line");
    // Starting one letter past the line lets a word that ends exactly at `max` fit. In "ab cd ef",
    // a `max` of 5 gives 5, while 4 goes back to the blank at 2 and gives 2. Without a blank the
    // word is cut at `max`.
    int length = max;
    while (length >= 0 && !isBlank(text[pos + length])) --length;
    if (length < 0) return max;
    while (length >= 0 && isBlank(text[pos + length])) --length;
    return length + 1;
}

std::string WordWrap(std::string_view text, int width) {
    if (width < 1) return std::string(text);
    const std::u32string letters = ToLetters(RemoveCarriageReturn(text));
    const int size = static_cast<int>(letters.size());
    std::u32string wrapped;
    int pos = 0;
    while (size - pos > width) {
        const int length = BreakLine(letters, pos, width);
        wrapped.append(letters, pos, length).append(U"\r\n");
        // Skipping the blanks also keeps the loop moving when BreakLine returns 0, which it does
        // if only blanks come before the break.
        pos += length;
        while (pos < size && isBlank(letters[pos])) ++pos;
    }
    return FromLetters(wrapped.append(letters, pos));
}

std::string PointsToFormatString(int points, bool needK) {
    std::string text = std::to_string(points);
    // Going from right to left keeps the places still to come valid: 1234567 gets a blank at 4,
    // then at 1.
    for (int at = static_cast<int>(text.size()) - 3; at > 0; at -= 3) text.insert(at, 1, ' ');
    if (!needK || text.size() <= 8) return text;
    // Drops the last three digits and their blank: "1 234 567" has 9 characters and becomes "1
    // 234K", while "999 999" has 7 and stays whole.
    text.erase(text.size() - 4);
    return text + "K";
}

DateTime ToMidnight(DateTime time) {
    return time.Midnight();
}

int GetHours(DateTime date) {
    // Every month counts as 31 days and the year is left out: 2 March, 5:00 gives 3 * 744 + 2 * 24
    // + 5 = 2285. Values keep the order of dates within a year, but differences across a shorter
    // month come out too large.
    constexpr int iDays = 24, iMonths = iDays * 31;
    return date.Month() * iMonths + date.Day() * iDays + date.Hour();
}

bool AlmostEqual(float a, float b, float accuracy) {
    return std::abs(a - b) <= std::abs(accuracy);
}

std::string Md5Sum(std::string_view text) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned int length = 0;
    if (!EVP_Digest(text.data(), text.size(), digest, &length, EVP_md5(), nullptr))
        throw CryptographicError("Unable to compute the digest");
    std::string digits;
    for (unsigned int i = 0; i < length; ++i) digits += FormatNumber(digest[i], "x2");
    return digits;
}

std::string Base64Encode(std::string_view text) {
    return ToBase64(text);
}
std::string Base64Decode(std::string_view text) {
    return FromBase64(text);
}

} // namespace zub::CommonUtils

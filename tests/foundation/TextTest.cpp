/*
 * Pins down the exact results of the text helpers: formatting, strict parsing, change of case,
 * counting in UTF-8 text, the order of names and the smaller tools for ids, wrapping and points.
 * The tests share no state and can run in any order; several loop over a table of inputs and
 * results. The literals with accents, Greek or emoji are taken as UTF-8, on which the expected
 * offsets depend.
 */
#include "foundation/Text.h"
#include "foundation/CommonUtils.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "foundation/StringUtils.h"
#include "foundation/TextOrder.h"
#include "foundation/Unicode.h"

#include <gmock/gmock.h>

using namespace zub;

namespace {

TEST(Format, FillsPlaceholders) {
    const std::string name = "Zara";
    EXPECT_EQ(Format("{0} has {1}, {0} {{wins}}: {2}", name, 3, true), "Zara has 3, Zara {wins}: True");
    // A positive width pads on the left, a negative one on the right. A text longer than the width
    // is not cut.
    EXPECT_EQ(Format("[{0,8}|{0,-6}|{0,2}]", name), "[    Zara|Zara  |Zara]");
    EXPECT_EQ(Format("{0:F} {1:00} {1:D2} {0:.00} {2:N0}", 0.5, 7, 1234567), "0.50 07 07 .50 1,234,567");
    // Without arguments the text comes back as it is, so even doubled braces stay doubled.
    EXPECT_EQ(Format("{ stays }}"), "{ stays }}");
    // One argument is given, so "{1}" already points past the end.
    for (const char* wrong : {"{1}", "{", "}", "{x}", "{0", "{-1}", "{0:Q}"})
        EXPECT_THROW(Format(wrong, 1), FormatError) << wrong;
}

TEST(Format, WritesNumbers) {
    // Halves go away from zero, judged by the decimal text of the number: as a double 2.675 lies
    // slightly below the half, yet gives 2.68. A result of nothing but zeros loses its minus sign,
    // and 1e20 shows that grouping is not bound to 64-bit integers.
    struct {
        double Value;
        const char* Format;
        const char* Text;
    } cases[] = {{1234567, "N0", "1,234,567"},
                 {-1234.5, "N1", "-1,234.5"},
                 {0.125, "F", "0.13"},
                 {2.675, "F", "2.68"},
                 {999.995, "F", "1000.00"},
                 {-0.001, "F", "0.00"},
                 {0.5, "0", "1"},
                 {0.25, "0.0#", "0.25"},
                 {0.2, "0.0#", "0.2"},
                 {1234.5, "#,##0.00", "1,234.50"},
                 {1e20, "N0", "100,000,000,000,000,000,000"},
                 {0.1, "", "0.1"}};
    for (const auto& [value, format, text] : cases) EXPECT_EQ(FormatNumber(value, format), text) << format;
    // Has to be written as a float; widened to double first, it would show digits such as
    // 0.10000000149.
    EXPECT_EQ(Format("{0}", 0.1f), "0.1");
    // Negative numbers show their 32-bit two's complement, and the case of the letter decides that
    // of the digits.
    EXPECT_EQ(FormatNumber(-1, "X8"), "FFFFFFFF");
    EXPECT_EQ(FormatNumber(255, "x4"), "00ff");
}

TEST(Text, ParsesNumbersStrictly) {
    EXPECT_EQ(ParseInt(" +42\t"), 42);
    // The digits alone exceed INT32_MAX by one, so they cannot be read as a positive int and
    // negated afterwards.
    EXPECT_EQ(ParseInt("-2147483648"), INT32_MIN);
    EXPECT_EQ(ParseDouble("1.5e3"), 1500);
    for (const char* wrong : {"", " ", "+", "+-1", "1 2", "0x10", "1,000", "2147483648", "3.0"})
        EXPECT_THROW(ParseInt(wrong), FormatError) << wrong;
    for (const char* wrong : {"1", "yes", ""}) EXPECT_THROW(ParseBool(wrong), FormatError) << wrong;
}

TEST(Text, ChangesCaseOfAllLetters) {
    // × and ÷ lie 32 apart amid the accented letters, just as a capital and its small letter do,
    // so shifting the whole range would turn one into the other. Ÿ lies outside that range.
    EXPECT_EQ(ToLower("ÀÉÎ ŽŸ ΑΣ ЖЁ X×"), "àéî žÿ ασ жё x×");
    // Both small sigmas have the same capital, and ß stays because its usual capital form is two
    // letters.
    EXPECT_EQ(ToUpper("àéî žÿ ασς жё ß÷"), "ÀÉÎ ŽŸ ΑΣΣ ЖЁ ß÷");
    EXPECT_TRUE(EqualsIgnoreCase("Éa", "éA"));
    EXPECT_FALSE(EqualsIgnoreCase("Éa", "éAb"));
    // A word in capitals throughout is left alone.
    EXPECT_EQ(ToTitleCase("core set of ÉLAN and élan"), "Core Set Of ÉLAN And Élan");
}

TEST(Unicode, CountsAsTheServerDoes) {
    const std::string text = "aé€😀z"; // 1, 2, 3 and 4 bytes; the last but one takes two units
    EXPECT_EQ(Utf16Length(text), 6u);
    // In UTF-16 the emoji takes two units, so four units would end in its middle. The offset then
    // stops before it, after 1 + 2 + 3 = 6 bytes; five units take it in whole.
    EXPECT_EQ(text.substr(0, Utf16Offset(text, 4)), "aé€");
    EXPECT_EQ(text.substr(0, Utf16Offset(text, 5)), "aé€😀");
    EXPECT_EQ(FromLetters(ToLetters(text)), text);
    // Damaged, overlong and surrogate sequences count byte by byte and never read past the end.
    EXPECT_EQ(ToLetters("\xC3"), std::u32string(1, ReplacementLetter));
    EXPECT_EQ(ToLetters("\xE2\x82"), std::u32string(2, ReplacementLetter));
    // An overlong zero (2 bytes) and a surrogate (3 bytes) give five replacements.
    EXPECT_EQ(ToLetters("\xC0\x80\xED\xA0\x80"), std::u32string(5, ReplacementLetter));
}

TEST(TextOrder, SortsNamesAsPlayersExpect) {
    // Punctuation comes before digits and digits before letters. Digits compare one by one, so
    // "10" precedes "2". Accents and then case decide only between names that are otherwise equal:
    // "élan" follows "Elan" but precedes "elana".
    const std::vector<std::string> sorted{"",   "'Tis", "-x",   "10 Moons", "2 Moons", "a",      "A",
                                          "ab", "Ab",   "AB",   "elan",     "Elan",    "élan",   "elana",
                                          "no", "No 1", "note", "Zara",     "zara, x", "Zara, X"};
    // Comparing every pair both ways, and each name with itself, also proves that the order does
    // not contradict itself, which sorting relies on.
    for (std::size_t i = 0; i < sorted.size(); ++i)
        for (std::size_t j = 0; j < sorted.size(); ++j)
            EXPECT_EQ(CompareNames(sorted[i], sorted[j]), i < j   ? -1
                                                          : i > j ? 1
                                                                  : 0)
                << sorted[i] << "|" << sorted[j];
}

TEST(StringUtils, MakesIdsOfNames) {
    // Outer blanks are dropped, then each remaining blank or sign becomes its own underscore, so
    // ", " gives two. The full stop stays.
    EXPECT_EQ(StringUtils::NameToStringId(" Zara's Well-kept, Odd Mr. X! "), "zara_s_well_kept__odd_mr._x_");
}

TEST(StringUtils, SpellsNumbers) {
    const std::pair<int, const char*> cases[] = {{0, "zero"},
                                                 {7, "seven"},
                                                 {21, "twenty-one"},
                                                 {40, "forty"},
                                                 {100, "one hundred "},
                                                 {105, "one hundred and five"},
                                                 {110, "one hundred and ten"},
                                                 {1005, "one thousand and five"},
                                                 {1234, "one thousand two hundred and thirty-four"},
                                                 {2000, "two thousand "},
                                                 {3'000'001, "three million and one"},
                                                 {-3, "minus three"}};
    for (const auto& [number, words] : cases) EXPECT_EQ(StringUtils::NumberToWords(number), words);
}

TEST(CommonUtils, NamesBundlesAndIcons) {
    // Here a run of blanks gives one underscore and the comma stays, but the full stop is
    // replaced, unlike in NameToStringId.
    EXPECT_EQ(CommonUtils::GetBundleName("Zara,  the Well-kept's Mr. X"), "zara,_the_well_kept_s_mr__x");
    EXPECT_EQ(CommonUtils::TextIconsMatcher("{gold}{other}{gold}"),
              "<sprite=\"tutorial_icons\" name=\"tutorial_icons_3\">{other}"
              "<sprite=\"tutorial_icons\" name=\"tutorial_icons_3\">");
}

TEST(CommonUtils, WrapsLines) {
    // The input holds a backslash followed by an n, which counts as a line break like a real one.
    EXPECT_EQ(CommonUtils::WordWrap(" one two  three\\n four ", 7), "one two\r\nthree\r\nfour");
    // A word longer than the width is cut into pieces: 3 + 3 + 2 letters.
    EXPECT_EQ(CommonUtils::WordWrap("abcdefgh ij", 3), "abc\r\ndef\r\ngh\r\nij");
    EXPECT_EQ(CommonUtils::WordWrap(" a\nb ", 0), " a\nb ");
    // The limit includes the ending: three letters and three dots. Letters are counted, not bytes,
    // and a limit shorter than the ending throws.
    EXPECT_EQ(CommonUtils::StringMaxLength("Überlänge", 6, "..."), "Übe...");
    EXPECT_EQ(CommonUtils::StringMaxLength("kurz", 4, "..."), "kurz");
    EXPECT_THROW(CommonUtils::StringMaxLength("lang", 2, "..."), OutOfRangeError);
    EXPECT_EQ(CommonUtils::FirstLetterToUpper("élan X"), "Élan X");
    EXPECT_EQ(CommonUtils::ReverString("añ€"), "€ña");
}

TEST(CommonUtils, GroupsPoints) {
    EXPECT_EQ(CommonUtils::PointsToFormatString(5, true), "5");
    EXPECT_EQ(CommonUtils::PointsToFormatString(123456, true), "123 456");
    EXPECT_EQ(CommonUtils::PointsToFormatString(1234567, false), "1 234 567");
    // The flag shortens large values to thousands, cut off rather than rounded: 1,234,567 gives 1
    // 234K. 123456 above is still written in full.
    EXPECT_EQ(CommonUtils::PointsToFormatString(1234567, true), "1 234K");
}

TEST(CommonUtils, ComputesWhatOthersRelyOn) {
    EXPECT_EQ(CommonUtils::Md5Sum("abc"), "900150983cd24fb0d6963f7d28e17f72");
    // The literal ends at its zero byte when it becomes a string, so "b" is never encoded; what
    // counts is that 0xFF survives.
    EXPECT_EQ(CommonUtils::Base64Decode(CommonUtils::Base64Encode("a\xFF\0b")), "a\xFF");
    // Each month counts as 31 days, or 744 hours. The year and the minutes are left out: 1488 + 72
    // + 4 = 1564.
    EXPECT_EQ(CommonUtils::GetHours(DateTime::Of(2024, 2, 3, 4, 59, 0)), 2 * 744 + 3 * 24 + 4);
    // The bounds may come in either order.
    EXPECT_EQ(CommonUtils::RealClamp(5, 3, 1), 3);
    // NaN fails every comparison, so it has to end up at the bound instead of being passed on.
    EXPECT_EQ(CommonUtils::ClampLow(NAN, 2.0f), 2.0f);
    EXPECT_EQ(CommonUtils::ClampHigh(NAN, 2.0f), 2.0f);
}

} // namespace

/*
 * Checks how RichText::Parse splits marked-up source into the letters to show, the runs of marks
 * over them and the sprites between them. Each test parses a source, then compares the whole Text
 * or asks marksOf for the marks at a word. Escape and WithoutTags are tried last, on text that
 * must not bring or keep tags.
 */
#include "platform/drawing/RichText.h"

using namespace platform;

namespace {

// The marks in force at the first place where `letters` stand.
TextMarks marksOf(const RichText& text, std::string_view letters) {
    // Runs are half-open byte ranges of Text, and only the first byte of the letters is looked up.
    // Missing letters give npos, which lies in no run, so the test fails with a message.
    std::size_t at = text.Text.find(letters);
    for (const RichText::Run& run : text.Runs) {
        if (at >= run.Begin && at < run.End) return run.Marks;
    }
    ADD_FAILURE() << letters << " is not in " << text.Text;
    return {};
}

TEST(RichText, WhatIsNoTagStaysInTheText) {
    struct Case {
        const char* Source;
        const char* Shown;
    };
    // A tag with a bad value stays as text, such as a colour of five digits, while a closing tag
    // with nothing to close vanishes. Each kind of line end becomes one \n, and a byte that is not
    // UTF-8 becomes U+FFFD.
    const Case cases[] = {
        {"a <b>b <foo> < c", "a b <foo> < c"},
        {"1 < 2 and 3 > 2", "1 < 2 and 3 > 2"},
        {"<b", "<b"},
        {"<", "<"},
        {"a</b></size>b", "ab"},
        {"<size=big>x<size=-4>", "<size=big>x<size=-4>"},
        {"<color=red>x<#12345>", "<color=red>x<#12345>"},
        {"<link=\"open>x", "<link=\"open>x"},
        {"one<BR>two\r\nthree\rfour", "one\ntwo\nthree\nfour"},
        {"bad \xFF byte", "bad \xEF\xBF\xBD byte"},
        {"", ""},
    };
    for (const Case& test : cases) EXPECT_EQ(RichText::Parse(test.Source).Text, test.Shown) << test.Source;
}

TEST(RichText, TagsMayCrossAndStayOpen) {
    RichText text = RichText::Parse("<b>one <i>two</b> three<color=#FF000080> four");
    EXPECT_EQ(marksOf(text, "one").Styles, unsigned(BoldText));
    EXPECT_EQ(marksOf(text, "two").Styles, unsigned(BoldText | ItalicText));
    EXPECT_EQ(marksOf(text, "three").Styles, unsigned(ItalicText));
    EXPECT_EQ(marksOf(text, "four").Color, (Color{1, 0, 0, 1}));
    // The last two digits go to Alpha and leave Color opaque: 0x80 is 128 / 255, about 0.502.
    EXPECT_NEAR(*marksOf(text, "four").Alpha, 0.5, 0.01);
    // What is no tag ends nothing.
    RichText open = RichText::Parse("a <b>b <foo> < c");
    EXPECT_EQ(marksOf(open, "a ").Styles, unsigned(PlainText));
    EXPECT_EQ(marksOf(open, "< c").Styles, unsigned(BoldText));
}

TEST(RichText, ColorsAndSizesEndWithTheirOwnTag) {
    RichText text =
        RichText::Parse("<#0000FF>a<color=\"#00FF00\">b</color>c</color>d<size=20>e<size=30%>f</size>g");
    EXPECT_EQ(marksOf(text, "a").Color, (Color{0, 0, 1, 1}));
    EXPECT_EQ(marksOf(text, "b").Color, (Color{0, 1, 0, 1}));
    EXPECT_EQ(marksOf(text, "c").Color, (Color{0, 0, 1, 1}));
    // With both colours closed there is none left, not some default colour.
    EXPECT_FALSE(marksOf(text, "d").Color);
    EXPECT_EQ(marksOf(text, "e").Size, 20);
    EXPECT_NEAR(marksOf(text, "f").SizeFactor, 0.3, 1e-6);
    EXPECT_EQ(marksOf(text, "g").Size, 20);
}

// The overlay of a card hides all of a text but one word, whatever colours the text has itself.
TEST(RichText, HiddenTextStaysHiddenUnderNewColors) {
    RichText text =
        RichText::Parse("<alpha=#00>gone <color=#FF0000>red</color><alpha=#FF> OR<alpha=#00> rest");
    // An empty Alpha would not equal 0, so the mark has to be set here.
    EXPECT_EQ(marksOf(text, "gone").Alpha, 0);
    EXPECT_EQ(marksOf(text, "red").Alpha, 0);
    EXPECT_EQ(marksOf(text, "OR").Alpha, 1);
    EXPECT_EQ(marksOf(text, "rest").Alpha, 0);
}

TEST(RichText, SpritesAreFoundByNumberOrName) {
    RichText text =
        RichText::Parse("<sprite=2><sprite index=3><sprite=\"or\" index=4><sprite=\"icons\" name=\"a b\">");
    std::vector<SpriteMark> marks;
    for (const RichText::Sprite& sprite : text.Sprites) marks.push_back(sprite.Mark);
    EXPECT_EQ(marks, (std::vector<SpriteMark>{{"", "", 2}, {"", "", 3}, {"or", "", 4}, {"icons", "a b", 0}}));
    // Each sprite puts one SpriteLetter into Text, so the second stands one such letter, counted
    // in bytes, from the start.
    EXPECT_EQ(text.Sprites[1].At, RichText::SpriteLetter.size());
}

TEST(RichText, ForeignNamesCannotBringTags) {
    std::string name = "<size=900>Eve</b>";
    RichText text = RichText::Parse("<b>" + RichText::Escape(name) + " wins</b>");
    EXPECT_EQ(text.Text, name + " wins");
    // A </b> taken from the name would end the bold early and split the text into more runs.
    EXPECT_EQ(text.Runs.size(), 1u);
    EXPECT_EQ(RichText::WithoutTags("<b>Two <sprite=1>coins</b>"), "Two coins");
}

} // namespace

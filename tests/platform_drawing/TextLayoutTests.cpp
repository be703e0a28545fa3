/*
 * Checks how TextLayout breaks, sizes, aligns and draws a text in a box, and how it answers
 * questions about places in it. Most tests build a layout from a text, a style and a box, then
 * compare its measures. Where the drawn result counts, inkOf renders the layout and finds the box
 * around the visible pixels. Sprites come from a small TextAssets made within the test.
 */
#include "platform/drawing/Picture.h"
#include "platform/drawing/TextLayout.h"

#include <gmock/gmock.h>

using namespace platform;

namespace {

const std::string Sentence = "Give a champion of your choice two offense until the end of this turn.";

TextStyle style(float size = 20) {
    TextStyle style;
    style.Size = size;
    return style;
}

// The box around all pixels that are not clear, in units of the label.
Rect inkOf(const TextLayout& layout) {
    // At scale 1 a pixel is one unit of the label, so pixel indexes can be added to Place below
    // without converting.
    TextLayout::Image image = layout.Render(1);
    if (!image.Pixels) return {};
    int left = 1 << 20, right = -1, top = 1 << 20, bottom = -1;
    for (int y = 0; y < image.Pixels->Height(); y++) {
        for (int x = 0; x < image.Pixels->Width(); x++) {
            // The top byte is the alpha. Pixels below 40 of 255 count as clear, so faint smoothed
            // edges do not widen the box.
            if (image.Pixels->Pixels()[std::size_t(y * image.Pixels->Width() + x)] >> 24 < 40) continue;
            left = std::min(left, x);
            // Right and bottom lie one past the last pixel, which makes right - left the width: a
            // single pixel at 4 gives 4 and 5, so 1.
            right = std::max(right, x + 1);
            top = std::min(top, y);
            bottom = std::max(bottom, y + 1);
        }
    }
    // No pixel was dark enough to move right from its start value. The empty Rect is what the test
    // of hidden text compares with.
    if (right < 0) return {};
    return {image.Place.x + float(left), image.Place.y + float(top), float(right - left),
            float(bottom - top)};
}

TEST(TextLayout, WrapsAtTheWidthOfTheBox) {
    TextLayout wide(Sentence, style(), {0, 0});
    // A 0 in the box sets no limit that way: this one wraps at 200 and may grow as high as it
    // needs.
    TextLayout narrow(Sentence, style(), {200, 0});
    EXPECT_EQ(wide.LineCount(), 1);
    EXPECT_GT(narrow.LineCount(), 2);
    EXPECT_LE(narrow.Size().x, 200);
    EXPECT_NEAR(narrow.Size().y, wide.Size().y * float(narrow.LineCount()), 1);
    EXPECT_FALSE(narrow.IsTruncated());
}

TEST(TextLayout, StandsWhereItsAlignmentSays) {
    struct Case {
        unsigned Alignment;
        // The share of the free space that lies before the text: 0 puts it at the start, 1 at the
        // end.
        float X, Y;
    };
    // Left, centre and right; top, middle and bottom.
    const Case cases[] = {{257, 0, 0},    {258, 0.5f, 0}, {514, 0.5f, 0.5f},
                          {516, 1, 0.5f}, {1028, 1, 1},   {4128, 0.5f, 0.5f}};
    for (const Case& test : cases) {
        TextStyle aligned = style();
        aligned.Alignment = TextAlignment::FromNumber(test.Alignment);
        Rect ink = inkOf(TextLayout("HHHH", aligned, {400, 200}));
        EXPECT_NEAR(ink.Center().x, ink.width / 2 + test.X * (400 - ink.width), 3) << test.Alignment;
        // Takes a line to be 26 high, so its middle is at 13 for the top, 13 + 87 = 100 for the
        // middle and 187 for the bottom. The letters do not fill the line evenly, hence the wider
        // tolerance.
        EXPECT_NEAR(ink.Center().y, 13 + test.Y * (200 - 26), 4) << test.Alignment;
    }
}

TEST(TextLayout, ShrinksToFitButNotBelowItsSmallestSize) {
    TextStyle fitted = style(30);
    // The size may now fall from 30 down to 12. The three layouts below land between the two, stay
    // at 30 because the text fits, and stop at 12 although it still does not fit.
    fitted.SmallestSize = 12;
    TextLayout layout(Sentence, fitted, {250, 80});
    EXPECT_LT(layout.FontSize(), 30);
    EXPECT_GT(layout.FontSize(), 12);
    EXPECT_LE(layout.Size().y, 80);
    EXPECT_EQ(TextLayout("Short", fitted, {250, 80}).FontSize(), 30);
    EXPECT_EQ(TextLayout(Sentence, fitted, {40, 20}).FontSize(), 12);
}

TEST(TextLayout, LeavesOutWhatDoesNotFit) {
    TextStyle cut = style();
    cut.Overflow = TextOverflow::CutOff;
    TextLayout shortened(Sentence, cut, {200, 50});
    EXPECT_TRUE(shortened.IsTruncated());
    EXPECT_EQ(shortened.LineCount(), 2);
    cut.Overflow = TextOverflow::Ellipsis;
    TextLayout dotted(Sentence, cut, {200, 50});
    EXPECT_TRUE(dotted.IsTruncated());
    EXPECT_EQ(dotted.LineCount(), 2);
    EXPECT_LE(dotted.Size().x, 200.1f);
    EXPECT_FALSE(TextLayout("Short", cut, {200, 50}).IsTruncated());
    // The sentence is now one line far wider than 100, so it is the width that cuts it, not the
    // height.
    cut.IsWrapped = false;
    EXPECT_TRUE(TextLayout(Sentence, cut, {100, 60}).IsTruncated());
    // Shrinking comes before cutting: the name is made small enough for 60 and keeps all its
    // letters. Ellipsis and the lack of wrapping are still in force from above.
    cut.SmallestSize = 5;
    EXPECT_FALSE(TextLayout("Mayor Dabney", cut, {60, 60}).IsTruncated());
}

// Callers place things beside a word by looking for its letters.
TEST(TextLayout, TellsWhereEveryCharacterStands) {
    TextLayout layout("<b>first</b><line-height=75%><br>word</line-height>", style(), {300, 0});
    std::vector<TextLayout::Character> characters = layout.Characters();
    // Five letters, the line break and four letters make ten, so index 6 is the w. The check must
    // stop the test, since the indexes below rely on it.
    ASSERT_EQ(characters.size(), 10u);
    EXPECT_EQ(characters[0].Letter, U'f');
    EXPECT_EQ(characters[6].Letter, U'w');
    EXPECT_EQ(characters[6].At, layout.Text().find("word"));
    float line = characters[0].Box.height;
    EXPECT_EQ(characters[0].Box.y, 0);
    // The line height is set before the break, so the second line starts three quarters of a line
    // below the first.
    EXPECT_NEAR(characters[6].Box.y, 0.75f * line, 0.5f);
    EXPECT_GT(characters[7].Box.x, characters[6].Box.x);
}

TEST(TextLayout, FindsTheLinkUnderAPoint) {
    TextLayout layout("See <link=\"card:7\">Old Mossback</link> now", style(), {0, 0});
    std::vector<TextLayout::Character> characters = layout.Characters();
    // Counted without the tags, character 6 is the d of Old, inside the link, and character 1 is
    // in See, before it. The third point has the x of the link but lies far below the line.
    EXPECT_EQ(layout.LinkAt(characters[6].Box.Center()), "card:7");
    EXPECT_EQ(layout.LinkAt(characters[1].Box.Center()), std::nullopt);
    EXPECT_EQ(layout.LinkAt({characters[6].Box.x, 500}), std::nullopt);
}

TEST(TextLayout, PutsTheCaretBetweenLetters) {
    TextLayout layout("h\u00E9llo", style(), {0, 0});
    Rect caret = layout.CaretAt(3);
    EXPECT_GT(caret.x, layout.CaretAt(1).x);
    EXPECT_EQ(layout.ByteAt({caret.x + 1, 5}), 3u);
    EXPECT_EQ(layout.ByteAt({900, 5}), layout.Text().size());
    TextLayout empty("", style(), {0, 0});
    // An empty text has no lines and no picture, yet its caret needs a height so that it can be
    // shown in an empty field.
    EXPECT_GT(empty.CaretAt(0).height, 10);
    EXPECT_EQ(empty.LineCount(), 0);
    EXPECT_EQ(empty.Render(1).Pixels, nullptr);
}

TEST(TextLayout, HiddenTextTakesItsPlaceUnseen) {
    TextLayout all("one two", style(), {0, 0});
    TextLayout half("<alpha=#00>one <alpha=#FF>two", style(), {0, 0});
    EXPECT_NEAR(half.Size().x, all.Size().x, 0.5f);
    EXPECT_NEAR(inkOf(half).Right(), inkOf(all).Right(), 1);
    // Character 3 is the space after the hidden word. Ink starting right of it shows that the word
    // took its room but left no pixels.
    EXPECT_GT(inkOf(half).x, half.Characters()[3].Box.x);
    TextStyle outlined = style();
    outlined.OutlineWidth = 2;
    EXPECT_EQ(inkOf(TextLayout("<alpha=#00>gone", outlined, {0, 0})), Rect{});
}

TEST(TextLayout, DrawsSpritesInTheLine) {
    class OneSprite : public TextAssets {
    public:
        std::optional<TextSprite> FindSprite(const SpriteMark& mark) const override {
            if (mark.Index != 1) return std::nullopt;
            TextSprite sprite;
            // Counted in font sizes: 2 at size 20 gives the 40 units expected below.
            sprite.Width = 2;
            sprite.Paint = [](int) {
                auto red = std::make_shared<Picture>(2, 1);
                std::ranges::fill(red->Pixels(), 0xFFFF0000);
                return red;
            };
            return sprite;
        }
        std::optional<TextMaterial> FindMaterial(const std::string&) const override { return std::nullopt; }
    } assets;
    TextLayout layout("<sprite=1>", style(), {0, 0}, &assets);
    EXPECT_NEAR(layout.Size().x, 40, 0.1f);
    TextLayout::Image image = layout.Render(1);
    // Evaluated from left to right, so the row is rounded down before it is multiplied by the
    // width. Another order could point into the wrong column.
    int middle = image.Pixels->Height() / 2 * image.Pixels->Width() + image.Pixels->Width() / 2;
    EXPECT_EQ(image.Pixels->Pixels()[std::size_t(middle)], 0xFFFF0000);
    // Without a picture a hollow box marks the place.
    EXPECT_GT(inkOf(TextLayout("<sprite=5>", style(), {0, 0}, &assets)).width, 10);
}

TEST(TextLayout, BreaksLinesAlikeAtEveryScale) {
    TextLayout layout(Sentence, style(), {200, 0});
    TextLayout::Image small = layout.Render(0.7f), large = layout.Render(3);
    // Place is in units of the label at both scales, so the edges can be compared directly. The
    // tolerance leaves room for rounding to whole pixels.
    EXPECT_NEAR(small.Place.Right(), large.Place.Right(), 3);
    EXPECT_NEAR(small.Place.Top(), large.Place.Top(), 3);
}

} // namespace

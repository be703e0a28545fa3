/*
 * Checks where layout groups, fitters, texts and canvases put things, mostly by comparing
 * rectangles in the parent's own coordinates. The usual path is to build a small tree under
 * Ground(), set its components, call Layout::Update on the root of that tree and read the places
 * back. Nothing waits for a frame here: one Update has to settle the whole tree. The canvas tests
 * instead set the screen size or a camera by hand and ask how points map between screen and
 * canvas.
 */
#include "platform/ui/Layout.h"
#include "platform/core/scene/Template.h"
#include "platform/drawing/CameraView.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Fitters.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/LayoutElement.h"
#include "platform/ui/LayoutGroup.h"
#include "platform/ui/TextMesh.h"
#include "support/ScreenFixture.h"

#include <cmath>
#include <fmt/format.h>

using namespace platform;

class Layouts : public ScreenFixture {
protected:
    // Gives the child wishes for its size, not a size: its box keeps the default 100x100 until a
    // group applies them. The reference stays good after the local handle is gone, as the object
    // hangs under its parent.
    Object& Child(Object& parent, float width = -1, float height = -1) {
        Handle<Object> child = Object::Make("Child", parent);
        LayoutElement& element = *child->Add<LayoutElement>();
        element.PreferredWidth = width;
        element.PreferredHeight = height;
        return *child;
    }
    Object& Box(Vector2 size) {
        Handle<Object> box = Object::Make("Box", Ground());
        box->Box().SetSizeDelta(size);
        return *box;
    }
};

// Left, bottom, width, height within the parent.
static std::string placeOf(Object& object) {
    // Rounding to whole units keeps the expected strings short, so a width of 42.3 reads as 42.
    Rect place = object.Box().RectInParent();
    return fmt::format("{:.0f},{:.0f} {:.0f}x{:.0f}", place.x, place.y, place.width, place.height);
}

TEST_F(Layouts, GroupsShareTheirRoom) {
    struct Case {
        const char* What;
        std::function<void(LayoutGroup&, Object& first, Object& second)> Arrange;
        const char* First;
        const char* Second;
    };
    // The row is 300x200 with padding 10 at the sides, 20 above and below, and spacing 10.
    // Untouched, the first child stands at x 10 and the second at 10 + 50 + 10 = 70, with tops at
    // 180. Expanding shares the spare 280 - 140 = 140 equally, which gives widths 120 and 150. An
    // inactive child keeps its old centred place, and the next one moves up to x 10.
    const Case cases[] = {
        {"preferred sizes", [](LayoutGroup&, Object&, Object&) {}, "10,140 50x40", "70,150 80x30"},
        {"aligned to the right and below",
         [](LayoutGroup& group, Object&, Object&) { group.Alignment = Anchor::LowerRight; }, "150,20 50x40",
         "210,20 80x30"},
        {"one takes the rest",
         [](LayoutGroup&, Object&, Object& second) { second.Get<LayoutElement>()->FlexibleWidth = 1; },
         "10,140 50x40", "70,150 220x30"},
        {"all expand",
         [](LayoutGroup& group, Object&, Object&) { group.ForceWidth = group.ForceHeight = true; },
         "10,20 120x160", "140,20 150x160"},
        {"own sizes",
         [](LayoutGroup& group, Object&, Object&) { group.ControlWidth = group.ControlHeight = false; },
         "10,80 100x100", "120,80 100x100"},
        {"ignored and inactive ones take no room",
         [](LayoutGroup&, Object& first, Object&) { first.SetActive(false); }, "100,50 100x100",
         "10,150 80x30"},
        {"too little room",
         [](LayoutGroup& group, Object&, Object&) {
             // Leaves 300 - 170 - 10 = 120, less the spacing 110, for wishes of 130. Both shrink
             // by the same factor: 50 * 110 / 130 is about 42 and 80 * 110 / 130 about 68.
             group.Padding = {170, 20, 10, 20};
         },
         "170,140 42x40", "222,150 68x30"},
    };
    for (const Case& one : cases) {
        Object& row = Box({300, 200});
        HorizontalLayout& group = *row.Add<HorizontalLayout>();
        group.Padding = {10, 20, 10, 20};
        group.Spacing = 10;
        Object &first = Child(row, 50, 40), &second = Child(row, 80, 30);
        // Has to come after the children exist and before the update, since a case may change the
        // group as well as a child.
        one.Arrange(group, first, second);
        Layout::Update(row);
        EXPECT_EQ(placeOf(first), one.First) << one.What;
        EXPECT_EQ(placeOf(second), one.Second) << one.What;
    }
}

TEST_F(Layouts, ColumnGrowsWithWrappedTextInTheSameCall) {
    Object& column = Box({200, 10});
    column.Add<VerticalLayout>();
    column.Add<ContentFitter>()->VerticalFit = FitMode::PreferredSize;
    TextMesh& text = *Object::Make("Text", column)->Add<TextMesh>();
    text.SetText("One line");
    Layout::Update(column);
    float line = column.Box().Size().y;
    text.SetText("Enough words to need more than one line in so narrow a column");
    // The height depends on the wrapping and the wrapping on the width, so this one call has to
    // settle the width first, then the lines, then the column.
    Layout::Update(column);
    // The slack of 2 allows for rounding, as the fitter rounds heights up to whole units.
    EXPECT_GE(column.Box().Size().y, 2 * line - 2);
    EXPECT_EQ(column.Box().Size().y, std::ceil(text.PreferredHeight()));
    EXPECT_GE(text.LineCount(), 3);
}

TEST_F(Layouts, AspectFitters) {
    struct Case {
        AspectMode Mode;
        const char* Place;
    };
    // With ratio 2 in a parent of 400x100, fitting gives 200x100 and enveloping 400x200, which
    // sticks out by 50 below and above. The last two modes start from the side the child has: its
    // default width 100 leads to height 50, while the default height 100 leads to width 200.
    const Case cases[] = {{AspectMode::FitInParent, "100,0 200x100"},
                          {AspectMode::EnvelopeParent, "0,-50 400x200"},
                          {AspectMode::WidthControlsHeight, "150,25 100x50"},
                          {AspectMode::HeightControlsWidth, "100,0 200x100"}};
    for (const Case& one : cases) {
        Object& parent = Box({400, 100});
        Handle<Object> child = Object::Make("Child", parent);
        AspectFitter& fitter = *child->Add<AspectFitter>();
        fitter.Ratio = 2;
        fitter.Mode = one.Mode;
        Layout::Update(parent);
        EXPECT_EQ(placeOf(*child), one.Place);
    }
}

TEST_F(Layouts, TextsAnswerWhereTheirLettersAre) {
    Object& box = Box({300, 100});
    TextMesh& text = *box.Add<TextMesh>();
    // Known tags vanish from the plain text, while the unknown <foo> and the lone < stay as
    // written. The <br> becomes one line break that counts as a character, so "a b <foo> < c"
    // fills 0 to 12, the break is 13 and V is 14.
    text.SetText("a <b>b <foo> < c</b><br><link=\"shop\">Visit the store</link>");
    EXPECT_EQ(text.PlainText(), "a b <foo> < c\nVisit the store");
    EXPECT_EQ(text.LineCount(), 2);
    std::vector<TextLayout::Character> letters = text.Characters();
    Rect v = letters[14].Box;
    EXPECT_EQ(letters[14].Letter, U'V');
    EXPECT_LT(v.Top(), letters[0].Box.Top());
    Vector2 pixel = box.Place().ToWorld(v.Center()).Flat();
    EXPECT_EQ(text.LinkAt(pixel), "shop");
    // One letter height further up lies the first line, which is outside the link.
    EXPECT_FALSE(text.LinkAt(pixel + Vector2{0, v.height}));
}

TEST_F(Layouts, ThemeStyleChangesWhatWasNotSetHere) {
    Label& label = *Box({300, 100}).Add<Label>();
    // Set before the style, so the style has to leave this size alone and may bring just the
    // colour.
    label.SetFontSize(33);
    label.SetStyle("heading");
    EXPECT_EQ(label.FontSize(), 33);
    EXPECT_EQ(label.Color(), UserInterface::Look().Color("gilt.light"));
    Handle<Object> copy = Copy(label.Owner(), Ground());
    EXPECT_EQ(copy->Need<Label>().Writing(), label.Writing());
}

TEST_F(Layouts, CanvasKeepsItsProportionsOnEveryScreen) {
    Canvas& canvas = Ground().Need<Canvas>();
    struct Case {
        Vector2 Screen;
        float Scale;
        Vector2 Size;
    };
    // The scale is the smaller of width / 1280 and height / 720, so at least 1280x720 units fit on
    // the screen. For 640x480 that is min(0.5, 0.67) = 0.5, and the canvas becomes 640 / 0.5 by
    // 480 / 0.5 = 1280x960.
    const Case cases[] = {{{1280, 720}, 1, {1280, 720}},
                          {{2560, 1440}, 2, {1280, 720}},
                          {{1680, 720}, 1, {1680, 720}},
                          {{1280, 1024}, 1, {1280, 1024}},
                          {{640, 480}, 0.5f, {1280, 960}}};
    for (const Case& one : cases) {
        canvas.FitScreen(one.Screen);
        EXPECT_EQ(canvas.ScaleFactor(), one.Scale);
        EXPECT_EQ(canvas.Box().Size(), one.Size);
        EXPECT_TRUE(IsNear(canvas.Place().ToWorld(canvas.Box().LocalRect().Center()), one.Screen / 2, 0.01f));
    }
}

TEST_F(Layouts, CanvasInTheWorldIsHitThroughTheCamera) {
    Handle<Object> object = Object::Make("Label");
    Canvas& canvas = *object->Add<Canvas>();
    canvas.Mode = CanvasMode::World;
    canvas.TakesPointer = true;
    object->Box().SetSizeDelta({2, 1});
    object->Place().SetLocalPosition({0, 0, 10});
    object->Add<Image>();
    DrawList list;
    CameraView camera = CameraView::Perspective(Window.Size(), {}, {}, 60);
    list.Begin(Window.Size());
    list.SetView(camera);
    // FindTarget is given no more than a pixel, so the camera has to reach Ui by this call before
    // the questions below.
    Ui.DrawWorld(list, camera);
    Vector2 middle = Window.Size() / 2;
    // The canvas is 2x1 around its middle and reaches to 1 and 0.5, so (0.9, 0.4) is just inside
    // and 1.1 just outside.
    Vector2 corner = camera.ToScreen({0.9f, 0.4f, 10}).Flat();
    EXPECT_EQ(Ui.FindTarget(middle), object);
    EXPECT_EQ(Ui.FindTarget(corner), object);
    EXPECT_FALSE(Ui.FindTarget(camera.ToScreen({1.1f, 0, 10}).Flat()));
    Handle<Object> card = Object::Make("Card");
    // Answers with the card for any pixel, so the card's distance alone decides below: at 11 it
    // lies behind the canvas at 10, at 9 before it.
    Ui.FindInWorld = [&](Vector2) { return card; };
    card->Place().SetLocalPosition({0, 0, 11});
    EXPECT_EQ(Ui.FindTarget(middle), object);
    card->Place().SetLocalPosition({0, 0, 9});
    EXPECT_EQ(Ui.FindTarget(middle), card);
}

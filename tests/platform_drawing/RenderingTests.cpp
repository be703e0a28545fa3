/*
 * Draws into a window without a display, reads the pixels back and compares them with colours
 * worked out by hand or with a second, independent drawing. A test fills the fixture's draw list,
 * the renderer shows it, and the screen is read as a picture. Other tests watch how much is
 * painted again when little changes, by processor time, by painted area or by counting calls. The
 * rest cover the window's events and sizes, the pacing of frames, picture files and themes.
 */
#include "foundation/Errors.h"
#include "platform/core/TextResources.h"
#include "platform/drawing/FramePacer.h"
#include "platform/drawing/Picture.h"
#include "platform/drawing/Renderer.h"
#include "platform/drawing/Shapes.h"
#include "platform/drawing/TextPicture.h"
#include "platform/drawing/Window.h"

#include <chrono>
#include <cmath>
#include <ctime>
#include <random>
#include <SDL2/SDL.h>

using namespace platform;

namespace {

// Colours are packed as alpha, red, green and blue, from the highest byte to the lowest.
constexpr std::uint32_t Red = 0xFFFF0000, Green = 0xFF00FF00, Blue = 0xFF0000FF, Night = 0xFF000000;

// A picture of 2 x 2 plain squares: red and green above, blue and white below.
TexturePtr squares(TextureUse use = TextureUse::Plain) {
    // Rows of a picture run from the top down, so the first twenty hold the upper squares.
    auto picture = std::make_shared<Picture>(40, 40);
    for (int y = 0; y < 40; y++) {
        for (int x = 0; x < 40; x++) {
            picture->Pixels()[std::size_t(y * 40 + x)] =
                y < 20 ? (x < 20 ? Red : Green) : (x < 20 ? Blue : 0xFFFFFFFF);
        }
    }
    return Texture::Of(picture, use);
}

class Rendering : public testing::Test {
protected:
    void SetUp() override { list.Begin(window.Size()); }

    // Points count from the lower left corner, as everywhere in the game.
    static std::uint32_t PixelAt(const Picture& picture, int x, int y) {
        // Pictures start with their top row, so the height is turned over: in a picture 360 high,
        // y = 0 is row 359.
        return picture.Pixels()[std::size_t((picture.Height() - 1 - y) * picture.Width() + x)];
    }
    // Shows the list at the first call and keeps that screen for the rest of the test. Everything
    // must be drawn before the first question, since later drawing would not be seen here.
    std::uint32_t Shown(int x, int y) {
        if (!screen) {
            renderer.Show(list);
            screen = renderer.ReadScreen();
        }
        return PixelAt(*screen, x, y);
    }

    // The renderer is built on the window, so the window has to come first among the members and
    // goes last.
    Window window{{.Title = "Test", .Width = 640, .Height = 360, .IsOffscreen = true}};
    Renderer renderer{window};
    DrawList list;
    std::shared_ptr<Picture> screen;
};

TEST_F(Rendering, PicturesStandUprightFromTheLowerLeft) {
    list.DrawPicture(squares(), {100, 200, 80, 80});
    // The part is given in shares of the picture, also from the lower left: this is the lower
    // right quarter, the white one.
    list.DrawPicture(squares(), {200, 200, 80, 80}, {}, {0.5f, 0, 0.5f, 0.5f});
    EXPECT_EQ(Shown(110, 270), Red);
    EXPECT_EQ(Shown(170, 270), Green);
    EXPECT_EQ(Shown(110, 210), Blue);
    EXPECT_EQ(Shown(240, 240), 0xFFFFFFFF);
    EXPECT_EQ(Shown(99, 270), Night);
}

TEST_F(Rendering, TintsBlendAsTheySay) {
    auto quad = [&](float x, Tint tint) { list.DrawPicture(squares(), {x, 0, 40, 40}, tint); };
    // A ground of blue 0.4, which is 0x66, shows what each way of blending lets through.
    list.DrawRectangle({0, 0, 640, 40}, {0, 0, 0.4f, 1});
    quad(0, {.Color = {0.5f, 1, 1, 1}});
    quad(40, {.Color = {1, 1, 1, 0.5f}});
    quad(80, {.IsAdditive = true});
    quad(120, {.Glow = {0, 1, 0, 1}});
    quad(160, {.Grey = 1});
    quad(200, {.Color = {3, 1, 1, 1}});
    // The upper left, red part of each.
    EXPECT_EQ(Shown(10, 30), 0xFF800000);
    // Half of the red, 0x80, over half of the ground, 0x33.
    EXPECT_EQ(Shown(50, 30), 0xFF800033);
    // Adding leaves the ground whole: full red plus 0x66 of blue.
    EXPECT_EQ(Shown(90, 30), 0xFFFF0066);
    // The glow adds its green to the red of the picture, which makes yellow.
    EXPECT_EQ(Shown(130, 30), 0xFFFFFF00);
    // Grey weighs the colours as the eye does. Red counts 0.299, and 0.299 * 255 is about 0x4D.
    EXPECT_NEAR(Shown(170, 30) & 0xFF, 0x4D, 1);
    EXPECT_EQ(Shown(170, 30) & 0xFF, Shown(170, 30) >> 16 & 0xFF);
    // Three times red stays at full red and does not spill into other channels.
    EXPECT_EQ(Shown(210, 30), Red);
}

TEST_F(Rendering, ClipsLieWithinEachOther) {
    list.PushClip({100, 100, 100, 100});
    // The second clip counts only where it lies within the first, which leaves x from 150 to 200
    // and y from 100 to 150. The points below lie inside it, left of it and above it.
    list.PushClip({150, 50, 200, 100});
    list.DrawRectangle({0, 0, 640, 360}, {1, 0, 0, 1});
    list.PopClip();
    list.PopClip();
    list.DrawRectangle({0, 0, 10, 10}, {1, 0, 0, 1});
    EXPECT_EQ(Shown(160, 110), Red);
    EXPECT_EQ(Shown(110, 110), Night);
    EXPECT_EQ(Shown(160, 160), Night);
    EXPECT_EQ(Shown(5, 5), Red);
}

TEST_F(Rendering, LayersAndDepthsDecideWhatCoversWhat) {
    struct Case {
        int Layer;
        float Depth;
        platform::Color Color;
    };
    // The higher layer covers the lower one, and within a layer the smaller depth covers the
    // greater. Green is drawn first and still wins, so the order of drawing does not decide here.
    for (Case test : {Case{1, 5, {0, 1, 0, 1}}, Case{0, 1, {1, 0, 0, 1}}, Case{1, 9, {0, 0, 1, 1}}}) {
        list.SetOrder(test.Layer, test.Depth);
        list.DrawRectangle({0, 0, 50, 50}, test.Color);
    }
    EXPECT_EQ(Shown(20, 20), Green);
}

// The middle of a tilted picture lies nearer to its far edge on the screen; drawn without depth it would not.
TEST_F(Rendering, PicturesInPerspectiveDoNotWarp) {
    CameraView view = CameraView::Perspective(window.Size(), {0, 0, -3}, {}, 60);
    list.SetView(view);
    Affine place = Affine::Of({0, 0, 0}, Quaternion::AboutAxis({0, 1, 0}, 60), {2, 2, 2});
    list.SetPlace(place);
    list.DrawPicture(squares(TextureUse::Scaled), {-0.5f, -0.5f, 1, 1});
    Vector3 middle = view.ToScreen(place.Point({0.0f, 0.25f}));
    Vector3 left = view.ToScreen(place.Point({-0.5f, 0.25f})),
            right = view.ToScreen(place.Point({0.5f, 0.25f}));
    // Makes sure that the tilt is strong enough for the test to mean something: the true middle
    // lies over ten pixels from the halfway point. The two colours must meet within four pixels of
    // the true one.
    EXPECT_GT(std::abs(middle.x - (left.x + right.x) / 2), 10);
    EXPECT_EQ(Shown(int(middle.x) - 4, int(middle.y)), Red);
    EXPECT_EQ(Shown(int(middle.x) + 4, int(middle.y)), Green);
}

TEST_F(Rendering, WhatReachesBehindTheCameraIsCutOff) {
    list.SetView(CameraView::Perspective(window.Size(), {0, 1, 0}, {}, 60));
    // Lays the rectangle flat as a floor one unit below the camera, reaching 50 units before and
    // behind it. Corners behind the camera would be projected upside down and could cover the sky.
    list.SetPlace(Affine::Of({0, 0, 0}, Quaternion::AboutAxis({1, 0, 0}, 90), {1, 1, 1}));
    list.DrawRectangle({-50, -50, 100, 100}, {1, 0, 0, 1});
    EXPECT_EQ(Shown(320, 20), Red);
    EXPECT_EQ(Shown(320, 340), Night);
}

TEST_F(Rendering, AnUnchangedScreenIsNotDrawnAgain) {
    TexturePtr texture = squares();
    // Says whether the renderer drew anything. The list is built anew each time, so equal content
    // has to be recognised, not the same list.
    auto show = [&](float x) {
        list.Begin(window.Size());
        list.DrawPicture(texture, {x, 0, 40, 40});
        return renderer.Show(list);
    };
    EXPECT_TRUE(show(0));
    EXPECT_FALSE(show(0));
    EXPECT_TRUE(show(1));
    // The list stays the same and the content of the texture changes, which must count as a change
    // too. The new picture has no pixels set, so the ground shows.
    texture->Replace(std::make_shared<Picture>(40, 40));
    EXPECT_TRUE(show(1));
    EXPECT_FALSE(show(1));
    EXPECT_EQ(PixelAt(*renderer.ReadScreen(), 10, 30), Night);
}

// A table stays while something moves over it. Processor time counts all threads, which paint here, and no
// other program.
TEST_F(Rendering, OnlyWhatChangesIsPaintedAgain) {
    TexturePtr texture = squares(TextureUse::Scaled);
    auto secondsFor = [&](int frames, bool areMoving) {
        renderer.Finish();
        auto start = std::clock();
        for (int frame = 0; frame < frames; frame++) {
            for (int layer = 0; layer < 20; layer++)
                list.DrawPicture(texture, {areMoving ? float(frame) : 0, 0, 640, 360},
                                 {.Color{1, 1, 1, 0.1f}});
            list.DrawRectangle({float(frame), 100, 20, 20}, White);
            renderer.Show(list);
            // Waits for the painting threads, so that their work falls within the measured time
            // and not into the next measurement.
            renderer.Finish();
        }
        return double(std::clock() - start) / CLOCKS_PER_SEC;
    };
    // A first round without measuring, so that work done once, such as preparing the texture, does
    // not count.
    secondsFor(2, false);
    double still = secondsFor(8, false);
    // Twenty layers over the whole screen are costly. While they stand still, just the small
    // square and what it uncovers need painting.
    EXPECT_LT(still, secondsFor(8, true) / 3);
}

TEST_F(Rendering, APulseBelowOthersPaintsItsOwnPlaceOnly) {
    TexturePtr above = squares();
    for (int frame = 0; frame < 4; frame++) {
        // The ground and the twenty pictures above stay the same in all frames, while two small
        // rectangles between them change their strength.
        list.DrawRectangle({0, 0, 640, 360}, {0.2f, 0.1f, 0.3f, 1});
        for (float place : {20.f, 560.f})
            list.DrawRectangle({place, 200, 40, 60}, Color{1, 1, 0, 0.1f * float(frame)});
        for (int i = 0; i < 20; i++) list.DrawPicture(above, {float(i) * 30, 0, 60, 360});
        EXPECT_TRUE(renderer.Show(list));
    }
    EXPECT_GT(renderer.PaintedShare(), 0);
    // The two places cover 2 * 40 * 60 = 4,800 of 230,400 pixels, about 0.021. One box around both
    // would be 580 * 60 pixels, about 0.15, and fail.
    EXPECT_LT(renderer.PaintedShare(), 0.03f);
}

TEST_F(Rendering, PicturesAreRightWhateverChanges) {
    // A fixed seed repeats the same changes in every run, so a failing frame can be found again.
    std::mt19937 random(3);
    auto below = [&](int count) { return int(random() % unsigned(count)); };
    struct Layer {
        float Place;
        Vector2 Size;
        TexturePtr Texture;
    };
    std::vector<Layer> layers;
    // Small ones between large ones: most changes touch a part of the screen.
    for (int i = 0; i < 8; i++)
        layers.push_back(
            {float(i) * 20, i % 3 ? Vector2{50, 40} : Vector2{400, 300}, squares(TextureUse::Scaled)});
    Color background = Black;
    auto fill = [&](DrawList& list) {
        list.Begin(window.Size(), background);
        // Not quite opaque, so that a change of the background shows through the whole screen.
        list.DrawRectangle({0, 0, 640, 360}, {0.2f, 0.1f, 0.3f, 0.9f});
        for (const Layer& layer : layers)
            list.DrawPicture(layer.Texture, {layer.Place, 30, layer.Size.x, layer.Size.y},
                             {.Color{1, 1, 1, 0.6f}});
    };
    for (int frame = 0; frame < 160; frame++) {
        // Mostly the upper layers, so that the ground grows in between.
        int count = int(layers.size());
        // Nine times out of ten one of the three uppermost layers is taken, otherwise any of them.
        Layer& layer = layers[std::size_t(below(10) ? count - 1 - below(3) : below(count))];
        int change = below(60);
        // Of sixty equally likely numbers, the first four stand for the rare changes and the other
        // 56 move the layer by a pixel.
        if (change == 0) layer.Texture->Replace(std::make_shared<Picture>(4, 4));
        if (change == 1) layer.Texture = squares(TextureUse::Scaled);
        if (change == 2) background.r = 1 - background.r;
        // Removing a layer leaves the reference above invalid, so nothing after this line in the
        // same round may use it. That holds, as the numbers exclude each other. At least six
        // layers remain.
        if (change == 3 && layers.size() > 6) layers.erase(layers.begin() + below(6));
        if (change > 3) layer.Place += 1;
        fill(list);
        renderer.Show(list);
        if (frame % 8 != 0) continue;
        DrawList whole;
        fill(whole);
        TexturePtr expected = Texture::Target(640, 360, TextureUse::Plain);
        // The fresh target has no earlier frame to build on, so it is painted completely. The
        // screen, put together from partial repaints over many frames, must match it in every
        // pixel.
        renderer.DrawInto(*expected, whole);
        ASSERT_TRUE(std::ranges::equal(renderer.ReadScreen()->Pixels(), renderer.Read(*expected)->Pixels()))
            << "frame " << frame;
    }
}

TEST_F(Rendering, TexturesCanBeDrawnIntoAndRead) {
    TexturePtr target = Texture::Target(100, 50);
    DrawList inner;
    inner.Begin({100, 50}, Transparent);
    // Leaves the upper half of the texture. Below the clip and beside the rectangle it stays fully
    // transparent, so drawing it later lets the ground through.
    inner.PushClip({0, 25, 100, 25});
    inner.DrawRectangle({0, 0, 50, 50}, {1, 0, 0, 1});
    renderer.DrawInto(*target, inner);
    auto picture = renderer.Read(*target);
    EXPECT_EQ(PixelAt(*picture, 10, 40), Red);
    EXPECT_EQ(PixelAt(*picture, 10, 10), 0u);
    EXPECT_EQ(PixelAt(*picture, 90, 40), 0u);
    list.DrawPicture(target, {0, 0, 100, 50});
    EXPECT_EQ(Shown(10, 40), Red);
    EXPECT_EQ(Shown(10, 10), Night);
}

TEST_F(Rendering, SlicedPicturesKeepTheirBorders) {
    // The borders keep 20 pixels on the screen although the box is 200 by 100. In the picture the
    // cuts lie in the middle, so the corners show its quarters.
    Mesh mesh = Mesh::Sliced({0, 0, 200, 100}, {20, 20, 20, 20}, {0.5f, 0.5f, 0.5f, 0.5f});
    list.Draw(squares(), mesh);
    EXPECT_EQ(Shown(5, 95), Red);
    EXPECT_EQ(Shown(195, 95), Green);
    EXPECT_EQ(Shown(5, 5), Blue);
    // A box too small for its borders shrinks them.
    for (const Vertex& vertex : Mesh::Sliced({0, 0, 10, 10}, {20, 20, 20, 20}, {}).Vertices) {
        EXPECT_LE(vertex.Position.x, 10.001f);
        EXPECT_GE(vertex.Position.x, -0.001f);
    }
}

TEST_F(Rendering, FillsGrowFromTheirSide) {
    struct Case {
        FillWay Way;
        float Amount;
        Vector2 Inside, Outside;
    };
    // Each case names a point just inside and one just outside the filled part. From the left, 0.3
    // of 100 ends at 30, between 25 and 35. Clockwise starts at the top: 0.6 is 216 degrees, and
    // the points lie at about 187 and 292 degrees.
    const Case cases[] = {
        {FillWay::FromLeft, 0.3f, {25, 50}, {35, 50}},   {FillWay::FromRight, 0.3f, {75, 50}, {65, 50}},
        {FillWay::FromBottom, 0.3f, {50, 25}, {50, 35}}, {FillWay::FromTop, 0.3f, {50, 75}, {50, 65}},
        {FillWay::Clockwise, 0.25f, {75, 75}, {75, 25}}, {FillWay::Clockwise, 0.6f, {45, 10}, {25, 60}},
        {FillWay::Clockwise, 0.9f, {10, 70}, {45, 90}},
    };
    float x = 0;
    for (const Case& test : cases) {
        // Seven boxes of 80 pixels stand side by side in one drawing, and the points are scaled by
        // the same 0.8.
        list.SetPlace(Affine::Of({x, 0, 0}, {}, {0.8f, 0.8f, 1}));
        list.Draw(nullptr, Mesh::Filled({0, 0, 100, 100}, test.Way, test.Amount));
        x += 80;
    }
    for (int i = 0; i < 7; i++) {
        auto at = [&](Vector2 point) {
            return Shown(int(float(i) * 80 + point.x * 0.8f), int(point.y * 0.8f));
        };
        EXPECT_EQ(at(cases[i].Inside), 0xFFFFFFFF) << i;
        EXPECT_EQ(at(cases[i].Outside), Night) << i;
    }
}

TEST_F(Rendering, TextIsDrawnPixelForPixel) {
    TextPicture text;
    TextStyle style;
    style.Size = 20;
    text.SetStyle(style);
    text.SetText("Sharp");
    // Half a pixel off the grid, and twice as large: no letter may get blurred by it.
    list.SetPlace(Affine::Of({20.5f, 100.5f, 0}, {}, {2, 2, 1}));
    text.Draw(list, {0, 0});
    renderer.Show(list);
    auto shown = renderer.ReadScreen();
    TextLayout::Image expected = text.Layout().Render(2);
    // The text is white on black, so one channel is enough. The sums do not depend on where the
    // text lies, and the brightest pixel falls below 255 when thin strokes are smeared over two
    // pixels.
    long sums[2] = {};
    int brightest = 0;
    for (std::uint32_t pixel : shown->Pixels()) {
        sums[0] += pixel & 0xFF;
        brightest = std::max(brightest, int(pixel & 0xFF));
    }
    for (std::uint32_t pixel : expected.Pixels->Pixels()) sums[1] += pixel & 0xFF;
    EXPECT_EQ(sums[0], sums[1]);
    EXPECT_EQ(brightest, 255);
}

// 300 lines are 6000 pixels high, more than one picture may have.
TEST_F(Rendering, LongTextsStaySharp) {
    std::string lines;
    for (int i = 0; i < 300; i++) lines += "The harbour watch counts its boats, " + std::to_string(i) + "\n";
    TextPicture text;
    TextStyle style;
    style.Size = 20;
    style.LineHeight = 1;
    text.SetStyle(style);
    text.SetBox({600, 0});
    auto show = [&](const std::string& content) {
        text.SetText(content);
        list.Begin(window.Size());
        // Between two pixels, where a gap between the lines would be seen first.
        text.Draw(list, {0.5f, 3000.5f});
        renderer.Show(list);
        return renderer.ReadScreen();
    };
    auto expectLines = [&](const Picture& shown, int first) {
        // The same lines alone, from the line that reaches above the screen.
        TextPicture few;
        few.SetStyle(style);
        few.SetBox({600, 0});
        std::size_t begin = 0;
        for (int i = 0; i < first; i++) begin = text.Text().find('\n', begin) + 1;
        // These lines have 40 characters with their break, one more in the changed line, so this
        // holds at least eleven of them. Eleven lines reach from 340.5 down to 120.5.
        few.SetText(text.Text().substr(begin, 11 * 41));
        list.Begin(window.Size());
        // Lowers the short text by the lines left out, so that both put the same line at the same
        // height.
        few.Draw(list, {0.5f, 3000.5f - float(first) * 20});
        renderer.Show(list);
        auto expected = renderer.ReadScreen();
        // Ten lines from below the upper edge.
        auto part = [](const Picture& picture) { return picture.Pixels().subspan(640 * 40, 640 * 150); };
        EXPECT_TRUE(std::ranges::equal(part(shown), part(*expected)));
    };
    expectLines(*show(lines), 133);

    std::string changed = lines;
    changed.replace(changed.find(", 140") + 2, 3, "many");
    expectLines(*show(changed), 133);
    // Everything moves down by one line.
    expectLines(*show("A new line\n" + changed), 133);
}

TEST_F(Rendering, TypingPaintsOnlyTheLineThatChanges) {
    // Tells how many lines are painted.
    struct Counter : TextAssets {
        std::optional<TextSprite> FindSprite(const SpriteMark&) const override {
            // Each line holds one sprite, so the number of sprites painted is the number of lines
            // painted. The functions are const, which is why the counter is mutable.
            return TextSprite{.Paint = [this](int) {
                Painted++;
                return nullptr;
            }};
        }
        std::optional<TextMaterial> FindMaterial(const std::string&) const override { return std::nullopt; }
        mutable int Painted = 0;
    } assets;
    std::string lines;
    for (int i = 0; i < 100; i++) lines += "<sprite=1> Boat " + std::to_string(i) + "\n";
    TextPicture text;
    text.SetAssets(&assets);
    auto paintedFor = [&](const std::string& content) {
        text.SetText(content);
        list.Begin(window.Size());
        text.Draw(list, {0, 350});
        // Reads the count and sets it back, so that every call tells its own paintings.
        return std::exchange(assets.Painted, 0);
    };
    EXPECT_GT(paintedFor(lines), 10);
    // Finds the first match, the line numbered 5, which is in sight. The text itself is changed,
    // so the next step builds on it.
    EXPECT_EQ(paintedFor(lines.replace(lines.find("Boat 5"), 4, "Ship")), 1);
    // The lines below only move.
    EXPECT_EQ(paintedFor(lines.insert(lines.find("<sprite=1> Boat 8"), "<sprite=1> Raft\n")), 1);
    EXPECT_EQ(paintedFor(lines), 0);
}

// A long scroll list asks for all its rows; those out of sight must cost nothing.
TEST_F(Rendering, TextOutOfSightIsNotPainted) {
    list.PushClip({0, 0, 100, 100});
    EXPECT_TRUE(list.CanSee({90, 90, 50, 50}));
    EXPECT_FALSE(list.CanSee({110, 0, 50, 50}));
    EXPECT_FALSE(list.CanSee({0, -60, 50, 50}));
    // The question is asked in the coordinates of the current place: shifted by -50, the box
    // begins at 60 and lies within the clip again.
    list.SetPlace(Affine::Of({-50, 0, 0}, {}, {1, 1, 1}));
    EXPECT_TRUE(list.CanSee({110, 0, 50, 50}));
}

TEST_F(Rendering, LinesFaceTheViewer) {
    // A width of 10 reaches 5 to either side, so 110 lies outside. The colour runs from red at the
    // start to blue at the end, and points near the ends still have nearly the full colour.
    list.Draw(nullptr, Mesh::Line({0, 100}, {200, 100}, 10, {1, 0, 0, 1}, {0, 0, 1, 1}));
    EXPECT_GT(Shown(2, 102) >> 16 & 0xFF, 240u);
    EXPECT_GT(Shown(197, 98) & 0xFF, 240u);
    EXPECT_EQ(Shown(100, 110), Night);
}

TEST_F(Rendering, ShapesStretchWithoutTheirCorners) {
    // "red" takes its shape from "box" and exchanges one colour, while "fade" has two colours that
    // run from top to bottom.
    Shapes shapes(Theme::Parse(R"({ "colors": { "ground": "#00FF00" }, "shapes": {
        "box": [{ "radius": 20, "fill": ["ground"] }],
        "red": { "like": "box", "colors": { "ground": "#FF0000" } },
        "fade": [{ "fill": ["#FF0000", "#0000FF"] }] } })"));
    shapes.Draw(list, "box", {0, 0, 300, 200});
    shapes.Draw(list, "red", {300, 0, 100, 100});
    shapes.Draw(list, "fade", {400, 0, 100, 100});
    shapes.Draw(list, "missing", {500, 0, 100, 100});
    // Measured from the centre of the corner circle at (20, 20), this pixel is just over 20 away,
    // so it stays empty. The box is far larger than its corners, and the opposite one has the same
    // radius.
    EXPECT_EQ(Shown(5, 5), Night);
    EXPECT_EQ(Shown(25, 5), Green);
    EXPECT_EQ(Shown(295, 195), Night);
    EXPECT_EQ(Shown(150, 100), Green);
    EXPECT_EQ(Shown(350, 50), Red);
    EXPECT_GT(Shown(450, 97) >> 16 & 0xFF, 240u);
    EXPECT_GT(Shown(450, 2) & 0xFF, 240u);
    // A name the theme does not have is painted in a loud magenta instead of failing.
    EXPECT_EQ(Shown(550, 0), 0xFFFF00FF);
}

TEST_F(Rendering, InputSentToTheWindowComesBackInOrder) {
    // Takes away what opening the window has left in the queue, so that the first event afterwards
    // is the one sent here.
    window.TakeEvents();
    InputEvent pressed{InputEvent::Kind::PointerPressed, {3, 4}};
    window.Send(pressed);
    window.Send({InputEvent::Kind::QuitRequested});
    std::vector<InputEvent> events = window.TakeEvents();
    ASSERT_GE(events.size(), 2u);
    EXPECT_EQ(events[0].Position, (Vector2{3, 4}));
    EXPECT_EQ(events[1].What, InputEvent::Kind::QuitRequested);
}

// As the desktop tells of a key, with what is printed on it.
Key keyFor(Window& window, SDL_Scancode place, char32_t printed) {
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym.scancode = place;
    event.key.keysym.sym = SDL_Keycode(printed);
    SDL_PushEvent(&event);
    return window.TakeEvents().back().Key;
}

TEST_F(Rendering, KeysWithoutLatinLettersCountAsTheOneInTheirPlace) {
    const struct {
        const char* Keyboard;
        SDL_Scancode Place;
        char32_t Printed;
        char32_t Expected;
    } cases[] = {{"Russian", SDL_SCANCODE_P, U'з', 'p'},
                 {"Russian, beside the letters", SDL_SCANCODE_COMMA, U'б', U'б'},
                 {"Hebrew, where letters have signs", SDL_SCANCODE_W, '\'', 'w'},
                 {"French", SDL_SCANCODE_Q, 'a', 'a'},
                 {"English", SDL_SCANCODE_SLASH, '/', '/'}};
    for (const auto& [keyboard, place, printed, expected] : cases)
        EXPECT_EQ(keyFor(window, place, printed), Key(expected)) << keyboard;
}

// Of a window that needs none.
constexpr Vector2 Display{1024, 768};

TEST_F(Rendering, BackFromFullScreenTheWindowIsAsItWas) {
    window.SetSize(700, 400);
    window.SetFullScreen(true);
    EXPECT_TRUE(window.IsFullScreen());
    EXPECT_EQ(window.Size(), Display);
    window.SetFullScreen(false);
    EXPECT_EQ(window.Size(), (Vector2{700, 400}));

    // This size has the same 4:3 shape as the display, so it is taken as it is. The earlier 700 by
    // 400 must survive this second change as well.
    window.SetFullScreen(true, {800, 600});
    EXPECT_EQ(window.Size(), (Vector2{800, 600}));
    window.SetFullScreen(false);
    EXPECT_EQ(window.Size(), (Vector2{700, 400}));
}

// The display keeps its own size, and so do the desktop and other displays.
TEST_F(Rendering, InFullScreenAPictureOfAnotherShapeIsStretchedAndMetByThePointer) {
    window.SetFullScreen(true, {640, 512});
    EXPECT_EQ(window.PixelSize(), Display);
    EXPECT_EQ(window.ChosenSize(), (Vector2{640, 512}));
    // The height asked for is kept and the width follows the display: 512 * 1024 / 768 is about
    // 683. The chosen size still reports what was asked for.
    ASSERT_EQ(window.Size(), (Vector2{683, 512}));
    SDL_Event moved{};
    moved.type = SDL_MOUSEMOTION;
    moved.motion.x = int(Display.x);
    // A quarter down from the top is three quarters up from the bottom, and 0.75 * 512 = 384.
    // Events come in display pixels and are turned into the size of the picture.
    moved.motion.y = int(Display.y) / 4;
    SDL_PushEvent(&moved);
    const Vector2 pointer = window.TakeEvents().back().Position;
    EXPECT_NEAR(pointer.x, 683, 0.5f);
    EXPECT_NEAR(pointer.y, 384, 0.5f);
}

TEST_F(Rendering, ASizeChosenInFullScreenHoldsForTheWindow) {
    window.SetFullScreen(true);
    window.SetSize(800, 600);
    EXPECT_TRUE(window.IsFullScreen());
    EXPECT_EQ(window.Size(), (Vector2{800, 600}));
    window.SetFullScreen(false);
    EXPECT_EQ(window.Size(), (Vector2{800, 600}));
}

TEST(Windows, FitTheDisplayOnlyWhereNobodyAskedForASize) {
    const struct {
        Vector2 Asked;
        bool FitsDisplay;
        Vector2 Expected;
    } cases[] = {{{2048, 768}, false, {2048, 768}},
                 {{64, 64}, false, {64, 64}},
                 {{2048, 768}, true, {942, 353}},
                 {{900, 600}, true, {900, 600}},
                 {{256, 192}, true, {683, 512}}};
    for (const auto& [asked, fitsDisplay, expected] : cases) {
        const Window window(
            {.Width = int(asked.x), .Height = int(asked.y), .FitsDisplay = fitsDisplay, .IsOffscreen = true});
        EXPECT_EQ(window.Size(), expected) << asked.x << " x " << asked.y;
    }
}

TEST_F(Rendering, FramesKeepTheirRateAndWakeForInput) {
    FramePacer pacer(window);
    pacer.SetRate(200);
    auto start = std::chrono::steady_clock::now();
    auto passed = [&] {
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    };
    for (int i = 0; i < 40; i++) {
        // Empties the queue before each wait, as an event left there would wake the pacer early.
        window.TakeEvents();
        pacer.Wait(i < 5);
    }
    // The first wait is the only one that may be shorter.
    EXPECT_GT(passed(), 39 / 200.);
    pacer.SetRate(1);
    // The helper refers to this variable, so setting it starts a new measurement.
    start = std::chrono::steady_clock::now();
    window.Send({InputEvent::Kind::KeyPressed});
    pacer.Wait(false);
    // At one frame a second the wait would last up to a second. The key already in the queue has
    // to end it sooner.
    EXPECT_LT(passed(), 0.5);
}

TEST(Pictures, SurviveBeingWrittenAndRead) {
    Picture picture(3, 2);
    // A half transparent pixel must come back unchanged, with neither its alpha nor its colour
    // rounded on the way.
    picture.Pixels()[0] = 0x80800000;
    picture.Pixels()[5] = 0xFF102030;
    auto png = Picture::Decode(picture.EncodePng());
    EXPECT_TRUE(std::ranges::equal(png->Pixels(), picture.Pixels()));
    auto jpeg = Picture::Decode(picture.EncodeJpeg());
    EXPECT_EQ(jpeg->Width(), 3);
    // JPEG has no alpha and loses detail, so just the size and the full opacity are compared.
    EXPECT_EQ(jpeg->Pixels()[0] >> 24, 0xFFu);
}

TEST(Pictures, SmallerCopiesAreMeansDownToOnePixel) {
    Picture picture(5, 2);
    std::ranges::copy(std::initializer_list<std::uint32_t>{Red, Green, 0, 0, Blue, //
                                                           Red, Green, 0xFFFFFFFF, 0, Blue},
                      picture.Pixels().begin());
    picture.MakeSmaller();
    ASSERT_EQ(picture.Smaller().size(), 2u);
    const Picture &half = *picture.Smaller()[0], &last = *picture.Smaller()[1];
    // Both sides are halved and rounded down, 5 by 2 to 2 by 1, so the fifth column is dropped.
    ASSERT_EQ(half.Width() * 10 + half.Height(), 21);
    // Two red and two green pixels: each colour is half of 255, rounded up to 0x80.
    EXPECT_EQ(half.Pixels()[0], 0xFF808000);
    // One white pixel among three empty ones gives a quarter in every channel, alpha included.
    EXPECT_EQ(half.Pixels()[1], 0x40404040u);
    EXPECT_EQ(last.Pixels().size(), 1u);
    // The mean of the two pixels above, channel by channel. Alpha is (0xFF + 0x40) / 2, rounded up
    // to 0xA0.
    EXPECT_EQ(last.Pixels()[0], 0xA0606020);
}

TEST_F(Rendering, SmallerCopiesAreShownInSmallPlaces) {
    auto picture = std::make_shared<Picture>(64, 64);
    // The width is even, so this makes upright stripes one pixel wide. Shown at a quarter of its
    // size, picking single pixels would give stripes or one of the two colours, while the smaller
    // copies give their mean.
    for (int i = 0; i < 64 * 64; ++i) picture->Pixels()[std::size_t(i)] = i % 2 == 0 ? Red : Blue;
    list.DrawPicture(Texture::Of(picture, TextureUse::Scaled), {0, 0, 16, 16});
    EXPECT_EQ(Shown(8, 8), 0xFF800080);
}

TEST(Pictures, BrokenBytesAreRefused) {
    std::vector<std::uint8_t> png = Picture(100, 100).EncodePng();
    // A width of 2^30 in the header: must fail before anybody asks for that much memory.
    std::vector<std::uint8_t> huge = png;
    // In a PNG the width begins at byte 16, after the signature and the length and name of the
    // first chunk, with its highest byte first.
    huge[16] = 0x40;
    std::vector<std::uint8_t> half(png.begin(), png.begin() + 40);
    for (const auto& bytes : {huge, half, std::vector<std::uint8_t>{}, std::vector<std::uint8_t>(50, 'x')}) {
        EXPECT_THROW(Picture::Decode(bytes), zub::FormatError);
    }
}

TEST(Themes, NameTheEntryThatIsWrong) {
    for (const char* text :
         {R"({ "colors": { "odd": "#12" } })", R"({ "shapes": { "odd": { "like": "none" } } })",
          R"({ "texts": { "odd": { "color": "none" } } })",
          R"({ "shapes": { "odd": [{ "fill": [3] }] } })"}) {
        try {
            Theme::Parse(text);
            FAIL() << text;
        } catch (const zub::FormatError& error) {
            // The message has to name the faulty entry, so that whoever edits a theme can find it.
            EXPECT_NE(error.Message().find("odd"), std::string::npos) << error.Message();
        }
    }
    EXPECT_THROW(Theme::Parse("{"), zub::FormatError);
}

// The game's own theme: everything in it can be painted.
TEST_F(Rendering, TheThemeOfTheGameIsWhole) {
    Shapes shapes(Theme::Load(TextResources::Shared()));
    // Guards the loop below, which would pass without checking anything if the theme came out
    // empty.
    EXPECT_GT(shapes.Look().Shapes.size(), 40u);
    for (const auto& [name, look] : shapes.Look().Shapes) {
        // Shapes with neither layers nor a drawing paint nothing on purpose and are passed over.
        bool isMeantToBeUnseen = look.Layers.empty() && look.Svg.empty();
        if (isMeantToBeUnseen) continue;
        list.Begin(window.Size(), {0.5f, 0.5f, 0.5f, 1});
        shapes.Draw(list, name, {50, 50, 60, 40});
        renderer.Show(list);
        auto shown = renderer.ReadScreen();
        // The first pixel is the upper left corner of the screen, far from the shape, so it holds
        // the plain grey after blending. A single pixel that differs proves that the shape was
        // painted.
        std::uint32_t ground = shown->Pixels()[0];
        EXPECT_TRUE(std::ranges::any_of(shown->Pixels(), [&](std::uint32_t pixel) {
            return pixel != ground;
        })) << name;
    }
}

} // namespace

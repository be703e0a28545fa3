// How long one frame of a busy board takes: 60 cards in perspective, 20 of them moving, texts on all. With
// `--picture FILE` it saves what it draws instead.
#include "platform/drawing/Picture.h"
#include "platform/drawing/Renderer.h"
#include "platform/drawing/Shapes.h"
#include "platform/drawing/TextPicture.h"
#include "platform/drawing/Window.h"

#include <benchmark/benchmark.h>
#include <cairo.h>
#include <cmath>
#include <cstring>
#include <string>
#include <vector>

using namespace platform;

namespace {

// DrawCard asks for these four shapes by name, so a name changed here must change there, too. The
// colour "light" is used by both layers of "glow".
constexpr const char* ThemeText = R"({
  "colors": { "light": "#7CF7D4" },
  "shapes": {
    "shadow": [{ "corners": "round", "radius": 7, "y": 5, "blur": 5, "fill": ["#000000 0.55"] }],
    "glow": [{ "corners": "round", "radius": 10, "inset": -5, "blur": 5, "fill": ["light 0.8"] },
             { "corners": "round", "radius": 9, "inset": -2.5, "fill": ["light"] }],
    "plate": [{ "fill": ["#2A3A72", "#131C42"], "lineWidth": 1, "line": "#E3B968" }],
    "number": [{ "corners": "round", "radius": 12, "fill": ["#FF8A5C", "#D93A22", "#7A1210"], "lineWidth": 1.4,
                 "line": "#F2CF86" }] } })";

TexturePtr paintFace(int number) {
    auto picture = std::make_shared<Picture>(240, 336);
    cairo_t* cairo = cairo_create(picture->Surface());
    double hue = number * 0.7;
    // The three channels are sines shifted by 2 radians, each between 0.2 and 1 before it is
    // multiplied by light, so every card gets a tint of its own. At light 1.3 a channel can pass
    // 1, which cairo clamps.
    auto color = [&](double light) {
        cairo_set_source_rgb(cairo, light * (0.6 + 0.4 * std::sin(hue)),
                             light * (0.6 + 0.4 * std::sin(hue + 2)),
                             light * (0.6 + 0.4 * std::sin(hue + 4)));
    };
    color(0.5);
    cairo_paint(cairo);
    color(0.9);
    cairo_rectangle(cairo, 8, 8, 224, 320);
    cairo_fill(cairo);
    color(1.3);
    // An arc of 7 radians is a little more than a full turn of about 6.28, so the disc is closed.
    cairo_arc(cairo, 120, 120, 80, 0, 7);
    cairo_fill(cairo);
    color(0.15);
    // Between 5 and 11 wedges, so that faces differ in shape as well: number 9 gets 5 + 2 = 7.
    // Each move_to starts a new part of the path, and the single fill after the loop paints them
    // all.
    for (int i = 0; i < 5 + number % 7; i++) {
        cairo_move_to(cairo, 120, 100);
        cairo_arc(cairo, 120, 130, 70, i, i + 0.4);
    }
    cairo_fill(cairo);
    cairo_destroy(cairo);
    return Texture::Of(picture, TextureUse::Scaled);
}

// A table of cards, each 100 small units wide, seen from a little below.
class Board {
public:
    Board() {
        TextStyle name;
        name.Family = "EB Garamond 12";
        name.Styles = BoldText;
        name.Size = 15;
        name.SmallestSize = 10;
        name.Alignment = {AcrossAlignment::Center, UpAlignment::Middle};
        // Copied after font, style and alignment are set, so numbers share them and change only
        // what follows.
        TextStyle number = name;
        number.Size = 22;
        number.OutlineWidth = 1.5f;
        for (int i = 0; i < 60; i++) {
            Card card{paintFace(i)};
            card.Name.SetStyle(name);
            card.Name.SetBox({94, 24});
            card.Name.SetText("Harbour Watch " + std::to_string(i));
            card.Number.SetStyle(number);
            card.Number.SetBox({30, 30});
            card.Number.SetText(std::to_string(i % 10));
            cards_.push_back(std::move(card));
        }
    }

    void Draw(DrawList& list, float time) {
        Vector2 screen = window_.Size();
        list.Begin(screen, {0.05f, 0.07f, 0.16f, 1});
        list.SetView(
            CameraView::Perspective(screen, {0, -3.5f, -10}, Quaternion::FromEuler({-18, 0, 0}), 50));
        for (std::size_t i = 0; i < cards_.size(); i++) {
            // Every third card moves, 20 of 60. Adding the index to the time keeps them out of
            // step with each other.
            bool isMoving = i % 3 == 0;
            float turn = isMoving ? time + float(i) : 0;
            // Twelve columns and five rows, with a whole-number division for the row. Card 0 lies
            // at (-6.9, -3.6) and card 59, in column 11 and row 4, at (6.85, 3.4). Moving cards
            // stay between -0.8 and -0.2 in depth, nearer to the camera than the still ones at 0.
            Vector3 place{float(i % 12) * 1.25f - 6.9f, float(i / 12) * 1.75f - 3.6f,
                          isMoving ? -0.5f - 0.3f * std::sin(turn) : 0};
            Quaternion rotation =
                isMoving
                    ? Quaternion::FromEuler({10 * std::sin(turn), 25 * std::cos(turn), 5 * std::sin(turn)})
                    : Quaternion();
            DrawCard(list, cards_[i], place, rotation, i);
        }
    }

    bool Show(DrawList& list) { return renderer_.Show(list); }
    void Finish() { renderer_.Finish(); }
    std::shared_ptr<Picture> Read() { return renderer_.ReadScreen(); }

private:
    struct Card {
        TexturePtr Face;
        TextPicture Name;
        TextPicture Number;
    };

    void DrawCard(DrawList& list, Card& card, Vector3 place, Quaternion rotation, std::size_t number) {
        // Scaled by 1/100, a body of 100 by 140 becomes 1 by 1.4 on the board, which leaves gaps
        // in the grid steps of 1.25 and 1.75.
        list.SetPlace(Affine::Of(place, rotation, Vector3(1, 1, 1) / 100));
        // The order comes from the depth of the card in the current view, so Draw has to set the
        // view before it draws cards.
        list.SetOrder(0, list.View().ToScreen(place).z);
        Rect body{-50, -70, 100, 140};
        shapes_.DrawBehind(list, number % 5 == 0 ? "glow" : "shadow", body, 2);
        list.DrawPicture(card.Face, body);
        shapes_.Draw(list, "plate", {-48, -68, 96, 26});
        // Texts follow their plates so that they lie on top. The y given for a text is the far
        // edge of its box: the number plate starts at -40, is 30 high and ends at -10.
        card.Name.Draw(list, {-47, -43});
        shapes_.Draw(list, "number", {-50, -40, 30, 30});
        card.Number.Draw(list, {-50, -10});
    }

    // The order of these members matters: the renderer is built from the window, and on
    // destruction the cards with their textures go first, then the renderer, then the window.
    Window window_{{.Title = "Drawing", .IsOffscreen = true}};
    Renderer renderer_{window_};
    Shapes shapes_{Theme::Parse(ThemeText)};
    std::vector<Card> cards_;
};

void busyBoard(benchmark::State& state) {
    Board board;
    DrawList list;
    float time = 0;
    // The first frames also paint all texts and compile the shaders.
    for (; time < 1; time += 1 / 60.f) {
        board.Draw(list, time);
        board.Show(list);
    }
    for (auto _ : state) {
        // A fixed step of 1/60 moves the cards equally far in each frame, however long the drawing
        // takes.
        board.Draw(list, time += 1 / 60.f);
        board.Show(list);
        // Software OpenGL may go on drawing after the call; a frame ends when its pixels are there.
        board.Finish();
    }
}

// The time stays at 1, so each iteration describes the same picture. Unlike busyBoard, it neither
// warms up nor waits for the pixels with Finish.
void idleBoard(benchmark::State& state) {
    Board board;
    DrawList list;
    for (auto _ : state) {
        board.Draw(list, 1);
        board.Show(list);
    }
}

BENCHMARK(busyBoard)->Unit(benchmark::kMillisecond);
BENCHMARK(idleBoard)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv) {
    // Exactly two arguments select the picture, drawn at time 1 and read back after Show. Other
    // arguments go to the benchmark library.
    if (argc == 3 && std::strcmp(argv[1], "--picture") == 0) {
        Board board;
        DrawList list;
        board.Draw(list, 1);
        board.Show(list);
        board.Read()->SavePng(argv[2]);
        return 0;
    }
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}

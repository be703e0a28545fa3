#include "Pictures.h"

#include "CardPicture.h"
#include "Ornaments.h"

#include <cairo.h>
#include <cmath>
#include <numbers>

namespace art_build {

namespace {

struct Part {
    const char* Name;
    double Width, Height, Scale;
    std::function<void(cairo_t*, const ArtStyle&)> Paint;
};

// A silhouette filled with a gradient from top to bottom, with a dark rim.
void paintFigure(cairo_t* cr, const ArtStyle& style, const char* icon, const Area& area, Ink top, Ink bottom,
                 Ink rim) {
    PaintSoft(cr, area, area.Width / 60, rim, 1, [&](cairo_t* target) {
        PaintIcon(target, style.IconNamed(icon), area.X, area.Y, area.Width, WhiteInk, 1, 10);
    });
    cairo_push_group(cr);
    PaintIcon(cr, style.IconNamed(icon), area.X, area.Y, area.Width, WhiteInk);
    cairo_pattern_t* shape = cairo_pop_group(cr);
    SetLinear(cr, 0, area.Y, 0, area.Y + area.Height, {{0, top}, {1, bottom}});
    cairo_mask(cr, shape);
    cairo_pattern_destroy(shape);
}

// The lantern at the side of a player: it burns during his turn.
void paintLamp(cairo_t* cr, const ArtStyle& style, bool isLit) {
    const Area lantern{14, 20, 52, 52};
    if (isLit) {
        SetRadial(cr, 40, 50, 40, {{0, {0xFFE7A8}, 0.75}, {0.45, {0xFFB64A}, 0.32}, {1, {0xFF9A2A}, 0}});
        cairo_paint(cr);
    }
    if (isLit)
        paintFigure(cr, style, "lantern-flame", lantern, {0xFFF3CF}, {0xE8A93A}, {0x3A1606});
    else
        paintFigure(cr, style, "lantern-flame", lantern, {0x5468A8}, {0x2A3A70}, {0x080C1C});
}

void paintPhaseTile(cairo_t* cr, bool isLit) {
    Rounded(cr, {1, 1, 34, 30}, 5);
    if (isLit)
        SetLinear(cr, 0, 0, 0, 32, {{0, {0xFCE9B8}}, {0.5, {0xE3B968}}, {1, {0xB8853A}}});
    else
        SetInk(cr, {0x0E1530}, 0.85);
    cairo_fill(cr);
}

// Light that goes out from the middle, for every colour.
void paintRays(cairo_t* cr) {
    constexpr double x = 860, y = 860, reach = 1300;
    cairo_push_group(cr);
    SetInk(cr, WhiteInk);
    for (int i = 0; i < 24; ++i) {
        const double angle = i * std::numbers::pi / 12, half = 0.062;
        cairo_move_to(cr, x, y);
        cairo_line_to(cr, x + reach * std::cos(angle - half), y + reach * std::sin(angle - half));
        cairo_line_to(cr, x + reach * std::cos(angle + half), y + reach * std::sin(angle + half));
        cairo_close_path(cr);
    }
    cairo_fill(cr);
    cairo_pop_group_to_source(cr);
    cairo_pattern_t* fade = cairo_pattern_create_radial(x, y, 0, x, y, 860);
    for (const auto& [at, alpha] : {std::pair{0.0, 1.0}, {0.4, 0.7}, {1.0, 0.0}})
        cairo_pattern_add_color_stop_rgba(fade, at, 0, 0, 0, alpha);
    cairo_mask(cr, fade);
    cairo_pattern_destroy(fade);
}

struct EndLamp {
    Ink Bright, Middle, Edge, Halo;
    const char* Sign;
    Ink SignTop, SignBottom;
};
constexpr EndLamp Victory{{0xFFFDF2},     {0xFFF0C8}, {0xFFCB74}, {0xFFD98C},
                          "laurel-crown", {0x5A2060}, {0x22103C}};
constexpr EndLamp Defeat{{0xEFE6FF},        {0xC9B5EE}, {0x8460C0}, {0xB79BE6},
                         "shattered-sword", {0x2C1650}, {0x12071F}};

// What rises at the end of a game: a lamp with a paper figure before it.
void paintEndLamp(cairo_t* cr, const ArtStyle& style, const EndLamp& lamp) {
    constexpr double middle = 240;
    SetRadial(cr, middle, middle, 240, {{0.8, lamp.Halo, 0.5}, {1, lamp.Halo, 0}});
    cairo_paint(cr);
    SetInk(cr, lamp.Halo, 0.35);
    Circle(cr, middle, middle, 226);
    cairo_fill(cr);
    cairo_pattern_t* disc = cairo_pattern_create_radial(190, 180, 20, middle, middle, 205);
    for (const auto& [at, ink] : {std::pair{0.0, lamp.Bright}, {0.55, lamp.Middle}, {1.0, lamp.Edge}})
        cairo_pattern_add_color_stop_rgb(disc, at, (ink.Rgb >> 16 & 255) / 255.0,
                                         (ink.Rgb >> 8 & 255) / 255.0, (ink.Rgb & 255) / 255.0);
    cairo_set_source(cr, disc);
    Circle(cr, middle, middle, 200);
    cairo_fill(cr);
    cairo_pattern_destroy(disc);
    const double size = &lamp == &Victory ? 268 : 216;
    const Area sign{middle - size / 2, 275 - size * 0.85, size, size};
    paintFigure(cr, style, lamp.Sign, sign, lamp.SignTop, lamp.SignBottom, lamp.Middle);
}

// Fills with a player's way to the next level.
void paintLevelRing(cairo_t* cr, const ArtStyle&) {
    Circle(cr, 84, 84, 72);
    SetInk(cr, WhiteInk);
    cairo_set_line_width(cr, 18);
    cairo_stroke(cr);
}

const Part BoardPartList[] = {
    {"lamp_on", 80, 88, 2, [](cairo_t* cr, auto& style) { paintLamp(cr, style, true); }},
    {"lamp_off", 80, 88, 2, [](cairo_t* cr, auto& style) { paintLamp(cr, style, false); }},
    {"phase_on", 36, 32, 2, [](cairo_t* cr, auto&) { paintPhaseTile(cr, true); }},
    {"phase_off", 36, 32, 2, [](cairo_t* cr, auto&) { paintPhaseTile(cr, false); }},
    {"level_ring", 168, 168, 1.5, paintLevelRing},
    {"end_rays", 1720, 1720, 0.5, [](cairo_t* cr, auto&) { paintRays(cr); }},
    {"end_victory", 480, 480, 1.5, [](cairo_t* cr, auto& style) { paintEndLamp(cr, style, Victory); }},
    {"end_defeat", 480, 480, 1.5, [](cairo_t* cr, auto& style) { paintEndLamp(cr, style, Defeat); }},
};

void paintGilt(cairo_t* cr, const ArtStyle& style, const char* icon, double size) {
    paintFigure(cr, style, icon, {2, 2, size - 4, size - 4}, {0xFCE9B8}, {0xB8853A}, {0x1A0D05});
}

const Part FaceParts[] = {
    {"coin_one", 54, 54, 2, [](cairo_t* cr, auto&) { PaintCoin(cr, 27, 27, 25, true, "1"); }},
    {"coin_zero", 54, 54, 2, [](cairo_t* cr, auto&) { PaintCoin(cr, 27, 27, 25, false, "0"); }},
    {"coin_gold", 54, 54, 2, [](cairo_t* cr, auto&) { PaintCoin(cr, 27, 27, 25, true); }},
    {"coin_silver", 54, 54, 2, [](cairo_t* cr, auto&) { PaintCoin(cr, 27, 27, 25, false); }},
    {"ambush_balls", 30, 30, 2, [](cairo_t* cr, auto& style) { PaintFastMark(cr, style); }},
    {"fast_dragon", 32, 32, 2, [](cairo_t* cr, auto& style) { paintGilt(cr, style, "wyvern", 32); }},
    {"slow_dragon", 32, 32, 2, [](cairo_t* cr, auto& style) { paintGilt(cr, style, "dragon-head", 32); }},
    {"wings", 40, 40, 2, [](cairo_t* cr, auto& style) { paintGilt(cr, style, "angel-wings", 40); }},
};

Asset assetOf(const Studio& studio, const Part& part) {
    return PictureAsset(std::string(part.Name) + ".png", studio.StyleStamp + part.Name, part.Width,
                        part.Height, part.Scale,
                        [&part, style = studio.Style](cairo_t* cr) { part.Paint(cr, *style); });
}

} // namespace

std::vector<BundlePlan> BoardBundles(const Studio& studio) {
    BundlePlan board{"boardparts", {}}, faces{"cardconstructor", {}};
    for (const Part& part : BoardPartList) board.Assets.push_back(assetOf(studio, part));
    for (const Part& part : FaceParts) faces.Assets.push_back(assetOf(studio, part));
    for (const std::string alignment : {"good", "evil", "sage", "wild"}) {
        const auto style = studio.Style;
        faces.Assets.push_back(PictureAsset("frame_" + alignment + ".png", studio.StyleStamp, FaceWidth,
                                            FaceHeight, 2,
                                            [=](cairo_t* cr) { PaintEmptyFrame(cr, *style, alignment); }));
        faces.Assets.push_back(PictureAsset("medal_" + alignment + ".png", studio.StyleStamp, 44, 44, 2,
                                            [=](cairo_t* cr) { PaintMedal(cr, *style, alignment); }));
    }
    return {std::move(board), std::move(faces)};
}

} // namespace art_build

/*
 * Plans the pictures of rewards and the pale figures of landscapes, and paints them.
 * SceneryBundles joins three plans: a fixed list of rewards and two lists of figures whose names
 * are found in the text of the scenes. An asset gets a closure that paints on a cairo context with
 * the shared style. The painters lay their inks from back to front, so the order of calls decides
 * what stays visible.
 */
#include "Pictures.h"

#include "Ornaments.h"

#include <cairo.h>
#include <regex>
#include <set>

namespace art_build {

namespace {

constexpr double FigureSize = 512;

// A sun or moon with a little shade on one side; landscapes give it its colour.
void paintDisc(cairo_t* cr) {
    // The light sits above and left of the disc's middle, so the shade falls at the lower right.
    // The farthest edge is about 64 + 255 = 319 away, within the gradient's 330.
    SetRadial(cr, 218, 205, 330, {{0, WhiteInk}, {0.6, {0xF8F8F4}}, {1, {0xD8D4C8}}});
    Circle(cr, 256, 256, 255);
    cairo_fill(cr);
}

// A chest in the colours of the night, with gilt along its edges.
void paintChest(cairo_t* cr, const ArtStyle& style, const char* icon) {
    // The widest ink goes first: gilt then covers the middle of the brown, and the blue the middle
    // of the gilt, which leaves two rims. Reversed, the wide ink would hide the narrow one.
    for (const auto& [ink, thick] : {std::pair{Ink{0x7A4A1E}, 34.0}, {Ink{0xE3B968}, 22.0}})
        PaintIcon(cr, style.IconNamed(icon), 20, 20, FigureSize - 40, ink, 1, thick);
    PaintIcon(cr, style.IconNamed(icon), 20, 20, FigureSize - 40, {0x24306E});
}

void paintTicket(cairo_t* cr, const ArtStyle& style) {
    PaintIcon(cr, style.IconNamed("ticket"), 20, 26, FigureSize - 40, {0x7A4A1E}, 1, 20);
    PaintIcon(cr, style.IconNamed("ticket"), 20, 20, FigureSize - 40, {0xF2C65E});
}

void paintJewel(cairo_t* cr, const ArtStyle& style) {
    PaintIcon(cr, style.IconNamed("cut-diamond"), 20, 20, FigureSize - 40, {0x2A0F50}, 1, 44);
    PaintIcon(cr, style.IconNamed("cut-diamond"), 20, 20, FigureSize - 40, {0xE4C8FF}, 1, 16);
    PaintIcon(cr, style.IconNamed("cut-diamond"), 20, 20, FigureSize - 40, {0xA45AF0});
}

// A card's back in all colours: it stands for any foil.
void paintFoil(cairo_t* cr, const ArtStyle& style) {
    PaintCardBack(cr, style);
    SetLinear(
        cr, 0, 0, FaceWidth, FaceHeight,
        {{0, {0x4FE0B8}, 0.75}, {0.35, {0x3FA0D8}, 0.6}, {0.65, {0xA45AF0}, 0.7}, {1, {0xF2A0C0}, 0.75}});
    // Hard light mixes the colours with what is already there, so the card back has to come first.
    // The operator stays set on the context until paintFoils restores it.
    cairo_set_operator(cr, CAIRO_OPERATOR_HARD_LIGHT);
    Rounded(cr, {0, 0, FaceWidth, FaceHeight}, 20);
    cairo_fill(cr);
}

// What can be won in the arena.
void paintCoins(cairo_t* cr, const ArtStyle&) {
    for (const auto& [x, y] : {std::pair{148.0, 206.0}, {364.0, 206.0}, {256.0, 330.0}})
        PaintCoin(cr, x, y, 128, true);
}

void paintFoils(cairo_t* cr, const ArtStyle& style) {
    const double scale = 400.0 / FaceHeight;
    for (const auto& [angle, paint] : {std::pair{-0.16, &PaintCardBack}, {0.08, &paintFoil}}) {
        cairo_save(cr);
        // Cairo applies these to a point from last to first: the card's middle goes to the origin,
        // the card shrinks to a height of 400, tilts, and moves to the middle of the picture.
        // Without the last step it would turn around its corner.
        cairo_translate(cr, FigureSize / 2, FigureSize / 2);
        cairo_rotate(cr, angle);
        cairo_scale(cr, scale, scale);
        cairo_translate(cr, -FaceWidth / 2, -FaceHeight / 2);
        paint(cr, style);
        cairo_restore(cr);
    }
}

// One step of a quest: a lamp that is lit once the step is done.
void paintStep(cairo_t* cr, bool isDone) {
    constexpr double middle = 32, radius = 20;
    if (isDone) {
        // The glow starts to fade at 0.6 * 31 = 18.6, under the lamp's rim at 20, so no gap shows
        // between them. It is gone at 31, just inside the 64 wide picture.
        SetRadial(cr, middle, middle, 31, {{0.6, {0xFFD98A}, 0.75}, {1, {0xFFD98A}, 0}});
        cairo_paint(cr);
        SetRadial(cr, middle - 3, middle - 4, 26, {{0, {0xFFFDF2}}, {0.5, {0xFFF0C8}}, {1, {0xF2B468}}});
    } else {
        SetInk(cr, {0x0A1030});
    }
    Circle(cr, middle, middle, radius);
    cairo_fill_preserve(cr);
    SetInk(cr, isDone ? Ink{0x7A3A1E} : Ink{0x5468A8});
    cairo_set_line_width(cr, 1.8);
    cairo_stroke(cr);
    if (isDone) return;
    Circle(cr, middle, middle, radius - 5);
    SetInk(cr, {0x5468A8}, 0.45);
    cairo_set_line_width(cr, 1.4);
    cairo_stroke(cr);
}

BundlePlan rewards(const Studio& studio) {
    const std::pair<const char*, void (*)(cairo_t*, const ArtStyle&)> pictures[] = {
        {"chest", [](cairo_t* cr, const ArtStyle& style) { paintChest(cr, style, "locked-chest"); }},
        {"chest_open", [](cairo_t* cr, const ArtStyle& style) { paintChest(cr, style, "open-chest"); }},
        {"coin", [](cairo_t* cr, const ArtStyle&) { PaintCoin(cr, 256, 250, 230, true); }},
        {"coins", paintCoins},
        {"foils", paintFoils},
        {"gem", paintJewel},
        {"ticket", paintTicket},
    };
    BundlePlan plan{"rewards", {}};
    for (const auto& [name, paint] : pictures)
        plan.Assets.push_back(
            PictureAsset(std::string(name) + ".png", studio.StyleStamp + name, FigureSize, FigureSize, 1,
                         [paint, style = studio.Style](cairo_t* cr) { paint(cr, *style); }));
    plan.Assets.push_back(PictureAsset("foil.png", studio.StyleStamp, FaceWidth, FaceHeight, 0.5,
                                       [style = studio.Style](cairo_t* cr) { paintFoil(cr, *style); }));
    for (const auto& [name, isDone] : {std::pair{"step_done.png", true}, {"step_open.png", false}})
        plan.Assets.push_back(PictureAsset(name, studio.StyleStamp, 64, 64, 2,
                                           [isDone](cairo_t* cr) { paintStep(cr, isDone); }));
    return plan;
}

// Landscapes have one of their own.
void leaveOutHorizon(cairo_t* cr) {
    // Keeps the top quarter, y from 0 to 128, empty. The clip affects later painting, so it must
    // be set before the icon is painted.
    cairo_rectangle(cr, 0, FigureSize / 4, FigureSize, FigureSize);
    cairo_clip(cr);
}

BundlePlan figures(const Studio& studio, const std::string& bundle, const std::string& scenes) {
    // From scenery/wooden-pier.png this takes wooden-pier, as a dot ends the match. The set below
    // turns repeated names into one asset. The bundle's name enters the pattern unescaped, so it
    // should hold no regex signs.
    const std::regex name(bundle + "/([a-z0-9-]+)");
    std::set<std::string> icons;
    for (std::sregex_iterator found(scenes.begin(), scenes.end(), name), end; found != end; ++found)
        icons.insert((*found)[1]);
    BundlePlan plan{bundle, {}};
    for (const std::string& icon : icons)
        plan.Assets.push_back(PictureAsset(icon + ".png", studio.StyleStamp + icon, FigureSize, FigureSize, 1,
                                           [icon, style = studio.Style](cairo_t* cr) {
                                               if (icon == "disc") return paintDisc(cr);
                                               if (icon == "wooden-pier") leaveOutHorizon(cr);
                                               PaintIcon(cr, style->IconNamed(icon), 0, 0, FigureSize,
                                                         WhiteInk);
                                           }));
    return plan;
}

} // namespace

std::vector<BundlePlan> SceneryBundles(const Studio& studio, const std::string& scenes) {
    return {rewards(studio), figures(studio, "scenery", scenes), figures(studio, "campaigncutscene", scenes)};
}

} // namespace art_build

/*
 * Draws the grounds of the screens, the pieces of the title picture, the avatars and the playmats
 * with cairo, and lists them as assets in bundles. BackgroundBundle() plans the fixed pictures,
 * CosmeticBundles() mostly those that two JSON catalogues describe. Both wrap paint functions in
 * lambdas and hand them to PictureAsset with a name, a stamp, a size and a scale. The paint
 * functions lay colour from back to front; for whole screens they count in units of 1280 by 720,
 * and ground() shifts the origin to make room for the margin.
 */
#include "Pictures.h"

#include "CardPicture.h"
#include "foundation/Errors.h"
#include "Lettering.h"
#include "Ornaments.h"

#include <cairo.h>
#include <cmath>
#include <fmt/format.h>
#include <nlohmann/json.hpp>
#include <numbers>

namespace art_build {

namespace {

constexpr double Pi = std::numbers::pi;

// Screens are 1280 by 720, but wider ones see more: every ground goes on for this much on both sides.
constexpr double Width = 1280, Height = 720, Beyond = 220;
// 1280 + 2 * 220 = 1720 units, from x -220 to 1500.
constexpr double FullWidth = Width + 2 * Beyond;
// The glow of the sky, the rays and the lit edges of figures all take their place from this point,
// so moving it moves them together.
constexpr double LampX = 640, LampY = 212, LampRadius = 208;
constexpr Ink Warm{0xFFE9B8}, Wordmark{0x4A1F5E};

struct Ridge {
    // The colour Top begins at Y - Amplitude, and Foot is reached at the bottom of the screen.
    double Y, Amplitude;
    Ink Top, Foot;
};
// From the farthest to the nearest. Figure::Ridge is an index into this array, and paintHills()
// relies on the order.
constexpr Ridge Ridges[] = {{448, 26, {0xB85B74}, {0xE98D68}},
                            {510, 24, {0x6E3A72}, {0xA3506F}},
                            {586, 18, {0x3A2760}, {0x5A2F68}},
                            {640, 12, {0x161235}, {0x070818}}};

void paintRidge(cairo_t* cr, int which) {
    const Ridge& ridge = Ridges[which];
    // The seed depends on the number of the ridge alone, 7771 + 2 * 101 = 7973 for ridge 2, so the
    // title and the night screen start from the same numbers for it.
    ArtRandom random(7771u + static_cast<unsigned>(which) * 101u);
    SetLinear(cr, 0, ridge.Y - ridge.Amplitude, 0, Height, {{0, ridge.Top}, {1, ridge.Foot}});
    RidgePath(cr, random, Width, Height, ridge.Y, ridge.Amplitude, false, Beyond + 4);
    cairo_fill(cr);
}

// A dark figure with the lamp's light along its edge.
void paintFigure(cairo_t* cr, const ArtStyle& style, const char* name, double x, double y, double size,
                 bool mirror) {
    const Saved saved(cr);
    // Flipping alone would throw the figure to the left of x; starting from x + size makes it fill
    // the same square as unmirrored.
    cairo_translate(cr, mirror ? x + size : x, y);
    if (mirror) cairo_scale(cr, -1, 1);
    // In a mirrored figure plus x points left on the screen, so the sign turns round as well. The
    // deer, right of the lamp and mirrored, gets 1, which moves its light left, towards the lamp.
    const double towardsLamp = (x + size / 2 < LampX) != mirror ? 1 : -1, step = size / 512;
    // The light goes first, a little aside and up, and the dark shape then covers all but a thin
    // edge. At size 250 the shift is 7 * 250 / 512 = 3.4 and 3.9 units, within FigureMargin.
    PaintIcon(cr, style.IconNamed(name), towardsLamp * 7 * step, -8 * step, size, {0xFFD79A});
    PaintIcon(cr, style.IconNamed(name), 0, 0, size, {0x140F2E});
}

// From above down to behind the hills, and the light around the lamp.
struct TitleSky {
    const char* Name;
    Ink Top, High, Low, Foot, Glow;
};
// The first entry is the default of paintSky() and thereby the sky of the title picture.
constexpr TitleSky Skies[] = {{"title_sky", {0x0A1030}, {0x27306F}, {0x8A3F7E}, {0xF08A5A}, {0xFFB36B}},
                              {"sky_dawn", {0x101A4A}, {0x3F4A9C}, {0xC0628F}, {0xFFC08A}, {0xFFD0A0}},
                              {"sky_storm", {0x05081C}, {0x16265A}, {0x3C4E8C}, {0x9C6A9A}, {0x9FC4FF}},
                              {"sky_embers", {0x14081F}, {0x4A1848}, {0xA83A55}, {0xF07A42}, {0xFF9A5A}}};

void paintSky(cairo_t* cr, const TitleSky& sky = Skies[0]) {
    // Foot is reached at 0.74 * 720 = 533, below the line of the farthest ridge at 448.
    SetLinear(cr, 0, 0, 0, Height, {{0, sky.Top}, {0.32, sky.High}, {0.56, sky.Low}, {0.74, sky.Foot}});
    cairo_paint(cr);
    SetRadial(cr, LampX, LampY + 60, 620, {{0, Warm, 0.85}, {0.4, sky.Glow, 0.35}, {1, sky.Glow, 0}});
    cairo_paint(cr);
}

void paintStars(cairo_t* cr) {
    ArtRandom random(7771);
    for (int i = 0; i < 230; ++i) {
        // Each star takes four random numbers in a fixed order: x, y, size, opacity. One more or
        // fewer would move all the stars after it. The factor 0.62 keeps them above y 446, about
        // where the farthest hills begin.
        const double x = random.Next() * FullWidth - Beyond, y = random.Next() * Height * 0.62;
        const double size = 0.5 + random.Next() * 1.5;
        SetInk(cr, WhiteInk, 0.25 + random.Next() * 0.7);
        Circle(cr, x, y, size);
        cairo_fill(cr);
    }
}

// Around its own middle, so that it can turn.
void paintRays(cairo_t* cr, double radius, int count, double width, Ink colour, double alpha) {
    // Opacity holds to 0.8 of the radius and then fades to nothing, which hides the straight outer
    // ends of the rays.
    SetRadial(cr, 0, 0, radius, {{0, colour, alpha}, {0.8, colour, alpha}, {1, colour, 0}});
    // The width is an angle in radians. Forty rays start 0.157 apart, so with a width of 0.05
    // about a third of the circle is lit.
    for (int i = 0; i < count; ++i) {
        const double angle = i * 2 * Pi / count;
        cairo_move_to(cr, 0, 0);
        cairo_line_to(cr, std::cos(angle) * radius, std::sin(angle) * radius);
        cairo_line_to(cr, std::cos(angle + width) * radius, std::sin(angle + width) * radius);
        cairo_close_path(cr);
    }
    cairo_fill(cr);
}

void paintLamp(cairo_t* cr) {
    SetInk(cr, Warm, 0.2);
    // The faint halo reaches 26 units past the disc; its 468 units across fit the 480 of the
    // title_lamp asset.
    Circle(cr, 0, 0, 234);
    cairo_fill(cr);
    // The bright spot sits 50 units up and left of the middle. The far edge of the disc is then
    // 258 away, still inside the 270 of the gradient.
    SetRadial(cr, -30, -40, 270, {{0, {0xFFFDF2}}, {0.6, {0xFFEFC4}}, {1, {0xFFCB86}}});
    Circle(cr, 0, 0, LampRadius);
    cairo_fill(cr);
}

// The name of the game as a shadow on the lamp.
void paintWordmark(cairo_t* cr, const ArtStyle& style, double x, double baseline) {
    const Lettering letters{Face::Display, 164, false, -2};
    SetInk(cr, {0xFFB36B}, 0.5);
    // A warm copy 3 units lower goes first and shows as a lit lower edge under the dark letters.
    LinePath(cr, "Quelt", letters, x, baseline + 3);
    cairo_fill(cr);
    LinePath(cr, "Quelt", letters, x, baseline);
    SetLinear(cr, 0, baseline - 120, 0, baseline + 40, {{0, Wordmark}, {1, {0x160B2E}}});
    // Keeps the path, so that the outline below follows the same letters.
    cairo_fill_preserve(cr);
    SetInk(cr, {0x2B1242});
    cairo_set_line_width(cr, 2.5);
    cairo_set_line_join(cr, CAIRO_LINE_JOIN_ROUND);
    cairo_stroke(cr);
    // Four icons of 26 in steps of 54 take 3 * 54 + 26 = 188 units, so starting 94 to the left
    // centres the row on x.
    double left = x - 94;
    for (const char* alignment : {"good", "sage", "wild", "evil"}) {
        PaintIcon(cr, style.IconNamed(style.Alignment(alignment).Icon), left, baseline + 52, 26, Wordmark);
        left += 54;
    }
}

// What stands on the hills of the title: before the ridge of this number, or the next one.
struct Figure {
    const char* Name;
    const char* Icon;
    // The figure is painted just before this ridge, which then hides its foot.
    int Ridge;
    double X, Y, Size;
    // Lets the title picture and the figure's own asset use the same painting code.
    void (*Paint)(cairo_t*, const ArtStyle&, const Figure&);
};
// Room for the light along the edges.
constexpr double FigureMargin = 5;

void paintBuilding(cairo_t* cr, const ArtStyle& style, const Figure& figure) {
    // Takes the crest colour of the ridge in front, so that the building seems to grow out of the
    // hill.
    PaintIcon(cr, style.IconNamed(figure.Icon), figure.X, figure.Y, figure.Size, Ridges[figure.Ridge].Top);
}
void paintHero(cairo_t* cr, const ArtStyle& style, const Figure& figure) {
    paintFigure(cr, style, figure.Icon, figure.X, figure.Y, figure.Size, figure.X > LampX);
}
// X and Y are the upper left corner in title coordinates. The knight ends at 399 + 250 = 649,
// below the line of ridge 3 at 640, so its feet sink into the hill.
constexpr Figure Figures[] = {{"ruins", "castle-ruins", 0, 120, 330, 130, paintBuilding},
                              {"castle", "elven-castle", 0, 960, 318, 150, paintBuilding},
                              {"tower", "evil-tower", 1, 30, 395, 120, paintBuilding},
                              {"observatory", "observatory", 1, 1090, 400, 110, paintBuilding},
                              {"knight", "mounted-knight", 3, 70, 399, 250, paintHero},
                              {"deer", "deer", 3, 965, 399, 250, paintHero}};

void paintHills(cairo_t* cr, const ArtStyle& style) {
    for (int ridge = 0; ridge < 4; ++ridge) {
        // Farther figures and ridges have to come first, since each later one covers what lies
        // behind it.
        for (const Figure& figure : Figures)
            if (figure.Ridge == ridge) figure.Paint(cr, style, figure);
        paintRidge(cr, ridge);
    }
}
void paintShade(cairo_t* cr) {
    SetLinear(cr, 0, 420, 0, Height, {{0, {0x070818}, 0}, {1, {0x070818}, 0.85}});
    cairo_rectangle(cr, -Beyond, 420, FullWidth, 300);
    cairo_fill(cr);
    // Darkens the edges: nothing within 0.55 * 800 = 440 units of the middle, then more and more
    // outwards.
    SetRadial(cr, 640, 330, 800, {{0.55, {0x05061A}, 0}, {1, {0x05061A}, 0.8}});
    cairo_paint(cr);
}

void paintTitle(cairo_t* cr, const ArtStyle& style) {
    paintSky(cr);
    paintStars(cr);
    {
        // Rays and lamp draw around 0,0; the block ends the shift before the hills, which count
        // from the corner of the screen.
        const Saved moved(cr);
        cairo_translate(cr, LampX, LampY);
        paintRays(cr, 1100, 40, 0.05, Warm, 0.07);
        paintLamp(cr);
    }
    paintHills(cr, style);
    paintShade(cr);
}
// Rows of scales, the pattern of the night behind panels and on the table.
void paintScales(cairo_t* cr, double step, double inner, double alpha) {
    int row = 0;
    for (double y = 0; y < Height + step; y += step, ++row) {
        // Odd rows shift by one step, half the distance between arcs. With step 26 even rows start
        // at -272 and odd ones at -246, both left of the visible -220.
        for (double x = -Beyond - 2 * step + row % 2 * step; x < Width + Beyond + 2 * step; x += 2 * step) {
            for (double radius : {step, inner}) {
                // Without a new sub-path cairo would join each arc to the end of the one before it
                // by a straight line.
                cairo_new_sub_path(cr);
                cairo_arc(cr, x, y, radius, Pi, 2 * Pi);
            }
        }
    }
    // One stroke for the whole pattern: where lines cross, the low opacity does not add up.
    SetInk(cr, {0xC6D2FF}, alpha);
    cairo_set_line_width(cr, 1);
    cairo_stroke(cr);
}

void paintDial(cairo_t* cr, double x, double y, double radius) {
    constexpr Ink gilt{0xE3B968};
    SetInk(cr, gilt, 0.16);
    for (int i = 0; i < 120; ++i) {
        // A mark every 3 degrees; each tenth, at 30 degrees, is 18 long instead of 8. The inner
        // ring at radius - 26 stays clear of both.
        const double angle = i * 3 * Pi / 180, from = radius - (i % 10 ? 8 : 18);
        cairo_move_to(cr, x + std::cos(angle) * from, y + std::sin(angle) * from);
        cairo_line_to(cr, x + std::cos(angle) * radius, y + std::sin(angle) * radius);
    }
    cairo_set_line_width(cr, 1.3);
    cairo_stroke(cr);
    Circle(cr, x, y, radius);
    cairo_set_line_width(cr, 1.5);
    cairo_stroke(cr);
    Circle(cr, x, y, radius - 26);
    SetInk(cr, gilt, 0.12);
    cairo_set_line_width(cr, 1);
    cairo_stroke(cr);
}

// The quiet ground of every screen that is neither title nor table.
void paintNight(cairo_t* cr) {
    SetRadial(cr, 640, 250, 900, {{0, {0x2C3D7C}}, {0.5, {0x18234F}}, {1, {0x080C1C}}});
    cairo_paint(cr);
    paintScales(cr, 26, 16, 0.05);
    paintDial(cr, 640, 252, 326);
    // The two nearest ridges of the title, moved down by 80 and 50 so that they show as a low
    // strip.
    for (int which : {2, 3}) {
        const Saved moved(cr);
        cairo_translate(cr, 0, which == 2 ? 80 : 50);
        // paintRidge() has no opacity of its own, so the ridge is painted into a group and that is
        // laid down as a whole.
        cairo_push_group(cr);
        paintRidge(cr, which);
        cairo_pop_group_to_source(cr);
        cairo_paint_with_alpha(cr, which == 2 ? 0.35 : 0.9);
    }
    SetRadial(cr, 640, 350, 860, {{0.55, {0x03050E}, 0}, {1, {0x03050E}, 0.7}});
    cairo_paint(cr);
}

// One side of the table: the mat with its emblem, in the colours of an alignment.
void paintMat(cairo_t* cr, const ArtStyle& style, const AlignmentStyle& look, const std::string& emblem,
              bool upper) {
    // Both mats are centred on x 640. They leave y 182 to 353 free, where the lane of paintLane()
    // lies from 190 to 346.
    const Area mat = upper ? Area{262, 26, 756, 156} : Area{262, 353, 756, 148};
    // The light comes from the player's own edge: its centre lies above the screen for the upper
    // mat and near the bottom for the lower. It ends in full transparency, so whatever lies below
    // shows through.
    SetRadial(cr, 640, upper ? -40 : 700, upper ? 620 : 680,
              {{0, look.Base, upper ? 0.50 : 0.46}, {1, look.Dark, 0}});
    cairo_paint(cr);
    PaintIcon(cr, style.IconNamed(emblem), 560, upper ? 22 : 346, 160, look.Light, 0.07);
    Hollow(cr, mat, 14);
    SetInk(cr, look.Base, 0.07);
    cairo_fill_preserve(cr);
    SetInk(cr, look.Light, 0.2);
    cairo_set_line_width(cr, 1.2);
    cairo_stroke(cr);
    Hollow(cr, {mat.X + 6, mat.Y + 6, mat.Width - 12, mat.Height - 12}, 12);
    SetInk(cr, look.Light, 0.09);
    cairo_set_line_width(cr, 1);
    cairo_stroke(cr);
}

void paintTable(cairo_t* cr) {
    SetRadial(cr, 640, 270, 820, {{0, {0x34457F}}, {0.38, {0x1D2A58}}, {1, {0x070B1B}}});
    cairo_paint(cr);
    paintScales(cr, 26, 16, 0.05);
    paintDial(cr, 640, 271, 326);
}

// The strip in the middle where champions fight, and the dark edges of the table.
void paintLane(cairo_t* cr) {
    constexpr Ink dark{0x050817}, gilt{0xE3B968};
    const Area lane{112, 190, 1056, 156};
    // The strip thins out towards both ends. No opaque ground is painted here, so the picture can
    // lie over a table.
    SetLinear(cr, lane.X, 0, lane.X + lane.Width, 0,
              {{0, dark, 0.15}, {0.12, dark, 0.62}, {0.88, dark, 0.62}, {1, dark, 0.15}});
    cairo_rectangle(cr, lane.X, lane.Y, lane.Width, lane.Height);
    cairo_fill(cr);
    SetLinear(cr, lane.X, 0, lane.X + lane.Width, 0,
              {{0, gilt, 0}, {0.2, gilt, 0.8}, {0.5, {0xFCE9B8}}, {0.8, gilt, 0.8}, {1, gilt, 0}});
    // Both gilt lines go into one path and share the gradient that fades out at the ends.
    for (double y : {lane.Y - 1, lane.Y + lane.Height}) cairo_rectangle(cr, lane.X, y, lane.Width, 1.6);
    cairo_fill(cr);
    SetRadial(cr, 640, 350, 900, {{0.55, {0x03050E}, 0}, {1, {0x03050E}, 0.75}});
    cairo_paint(cr);
}

Asset ground(const Studio& studio, std::string name, double scale, Drawing draw,
             const std::string& inputs = {}) {
    // The stamp joins the style, the name and the further inputs, so it changes when just the
    // catalogue entry behind a picture does.
    return PictureAsset(name + ".png", studio.StyleStamp + name + inputs, FullWidth, Height, scale,
                        [draw = std::move(draw)](cairo_t* cr) {
                            // Puts x 0 of the screen 220 units into the picture, so that painters
                            // can keep to screen coordinates and use negative x for the margin.
                            cairo_translate(cr, Beyond, 0);
                            draw(cr);
                        });
}

struct Playmat {
    std::string Id, Alignment, Emblem;
};

} // namespace

BundlePlan BackgroundBundle(const Studio& studio) {
    // The drawings capture this by copy and do not refer to studio, which they may outlive.
    const auto style = studio.Style;
    // For pictures that turn or grow around their middle. The rays reach 1110 from there, inside
    // the half size of 1120.
    const auto centred = [&studio](std::string name, double size, double scale, Drawing draw) {
        return PictureAsset(name + ".png", studio.StyleStamp + name, size, size, scale, [=](cairo_t* cr) {
            cairo_translate(cr, size / 2, size / 2);
            draw(cr);
        });
    };
    // Twice as many pixels as units: sharp up to a screen of 2560x1440.
    BundlePlan plan{
        "backgrounds",
        {ground(studio, "title", 1.5, [=](cairo_t* cr) { paintTitle(cr, *style); }),
         centred("title_rays", 2240, 0.5, [](cairo_t* cr) { paintRays(cr, 1110, 40, 0.05, Warm, 0.09); }),
         centred("title_lamp", 480, 2, paintLamp),
         PictureAsset("wordmark.png", studio.StyleStamp, 440, 260, 2,
                      [=](cairo_t* cr) { paintWordmark(cr, *style, 220, 150); }),
         PictureAsset("emblem.png", studio.StyleStamp, 64, 64, 1, PaintEmblem),
         ground(studio, "night", 1.5, paintNight)}};
    // Just sky and shade, without stars, lamp or hills. Capturing the entry by reference is sound
    // because Skies lives as long as the program.
    for (const TitleSky& sky : Skies)
        plan.Assets.push_back(ground(studio, sky.Name, 0.5, [&sky](cairo_t* cr) {
            paintSky(cr, sky);
            paintShade(cr);
        }));
    for (const Figure& figure : Figures) {
        const std::string name = std::string("title_") + figure.Name;
        plan.Assets.push_back(
            PictureAsset(name + ".png", studio.StyleStamp + name, figure.Size + 2 * FigureMargin,
                         figure.Size + 2 * FigureMargin, 2, [=](cairo_t* cr) {
                             // Moves the canvas rather than the figure, whose own X still tells on
                             // which side of the lamp it stands. The knight at 70,399 is shifted
                             // by -65,-394 and lands at 5,5 in a picture of 260 by 260.
                             cairo_translate(cr, FigureMargin - figure.X, FigureMargin - figure.Y);
                             figure.Paint(cr, *style, figure);
                         }));
    }
    return plan;
}

std::vector<BundlePlan> CosmeticBundles(const Studio& studio, std::string_view avatars,
                                        std::string_view playmats) {
    const auto style = studio.Style;
    BundlePlan portraits{"avatars", {}}, mats{"playmats", {}}, tables{"environments", {}};
    // One lane serves all playmats, so it is added once, before the loop.
    tables.Assets.push_back(ground(studio, "lane", 1, paintLane));
    // A text that does not parse, a missing key or a value of the wrong type ends here. The
    // bundles begun so far are dropped, and the caller gets a FormatError.
    try {
        const auto pictures = nlohmann::json::parse(avatars), boards = nlohmann::json::parse(playmats);
        for (const auto& avatar : pictures.at("avatars")) {
            const std::string id = avatar.at("Id"), alignment = avatar.at("Alignment"),
                              figure = avatar.at("Figure");
            // The whole entry goes into the stamp, so a changed figure or alignment changes it
            // even when the id stays. 100 units at 2.56 make 256 pixels.
            portraits.Assets.push_back(
                PictureAsset(id + ".png", studio.StyleStamp + avatar.dump(), 100, 100, 2.56,
                             [=](cairo_t* cr) { PaintPortrait(cr, *style, id, alignment, figure, 100); }));
        }
        for (const auto& board : boards.at("playmats")) {
            const std::string id = board.at("Id"), emblem = board.at("Emblem");
            // An alignment the style does not know gives the neutral look. The lambdas below
            // capture by copy, so they hold the style itself and not this reference.
            const AlignmentStyle& look = style->Alignment(board.at("Alignment").get<std::string>());
            // The bottom picture brings the opaque table with it; the top one has the mat alone on
            // a transparent ground, to be laid over it.
            const auto bottom = [=](cairo_t* cr) {
                paintTable(cr);
                paintMat(cr, *style, look, emblem, false);
            };
            const auto top = [=](cairo_t* cr) { paintMat(cr, *style, look, emblem, true); };
            tables.Assets.push_back(ground(studio, id + "_bottom", 1.5, bottom, board.dump()));
            tables.Assets.push_back(ground(studio, id + "_top", 1.5, top, board.dump()));
            const PictureSubject subject{id, board.at("Alignment"), emblem};
            // Captures by reference because it is called within this turn of the loop; the drawing
            // inside copies subject and size, since it runs later.
            const auto landscape = [&](const std::string& name, double width, double height) {
                return PictureAsset(name + ".png", studio.StyleStamp + name + board.dump(), width, height,
                                    1.5,
                                    [=](cairo_t* cr) { PaintPicture(cr, *style, subject, width, height); });
            };
            mats.Assets.push_back(landscape(id, 432, 244));
            mats.Assets.push_back(landscape(id + "_wide", 1200, 244));
        }
    } catch (const nlohmann::json::exception& error) {
        throw zub::FormatError(std::string("The catalogue of avatars or playmats cannot be read: ") +
                               error.what());
    }
    return {std::move(portraits), std::move(mats), std::move(tables)};
}

} // namespace art_build

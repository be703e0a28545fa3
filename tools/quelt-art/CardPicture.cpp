/*
 * Paints a card's picture in layers from back to front: sky, pattern, lamp, far scenery, ridges,
 * figure, mist and the ground in front. Bits of a hash of the subject's id choose among the
 * variants, and one generator seeded with the same hash supplies the rest. The figure is placed
 * first, since the lamp's position is derived from the figure's box. The layers share that
 * generator, so drawing one number more or less in a layer changes what is painted after it.
 */
#include "CardPicture.h"

#include "ArtStyle.h"

#include <cairo.h>
#include <cmath>
#include <numbers>

namespace art_build {

namespace {

constexpr double Pi = std::numbers::pi;

// Random refers to the generator of the whole picture: a pattern that draws from it, as stars
// does, shifts the numbers that the later layers get.
struct Scene {
    cairo_t* Cr;
    ArtRandom& Random;
    double Width, Height;
    // The middle of the lamp.
    double X, Y;
};

void stroke(cairo_t* cr, double width) {
    cairo_set_line_width(cr, width);
    cairo_stroke(cr);
}

// Each wedge is 0.11 radians wide out of a step of 0.262, so a little less than half of the circle
// is painted. The wedges are as long as the picture's diagonal and rely on the caller's clip.
void rays(const Scene& s) {
    const double reach = std::hypot(s.Width, s.Height);
    for (int i = 0; i < 24; ++i) {
        const double from = i / 24.0 * 2 * Pi;
        cairo_move_to(s.Cr, s.X, s.Y);
        for (double angle : {from, from + 0.11})
            cairo_line_to(s.Cr, s.X + reach * std::cos(angle), s.Y + reach * std::sin(angle));
        cairo_close_path(s.Cr);
    }
    cairo_fill(s.Cr);
}
void rings(const Scene& s) {
    for (int i = 1; i < 9; ++i) {
        // Radii go from 0.275 to 0.8 of the width. Each ring is stroked by itself, because one
        // stroke has a single line width.
        Circle(s.Cr, s.X, s.Y, s.Width * (0.2 + i * 0.075));
        stroke(s.Cr, i % 2 ? 5 : 1.5);
    }
}
void waves(const Scene& s) {
    for (double y = 0; y < s.Height; y += 16) {
        cairo_move_to(s.Cr, -20, y);
        // One pass adds a crest and a trough, 40 units together. The line starts and ends at least
        // 20 units outside the picture, so its ends stay out of sight.
        for (double x = -20; x < s.Width + 20; x += 40) {
            cairo_curve_to(s.Cr, x + 6.7, y - 6, x + 13.3, y - 6, x + 20, y);
            cairo_curve_to(s.Cr, x + 26.7, y + 6, x + 33.3, y + 6, x + 40, y);
        }
    }
    stroke(s.Cr, 2.2);
}
void stars(const Scene& s) {
    for (int i = 0; i < 46; ++i) {
        const double x = s.Random.Next() * s.Width, y = s.Random.Next() * s.Height * 0.75;
        // The product of two numbers makes small stars more frequent than large ones: 0.5 and 0.5
        // give a size of 2.5, not 4.
        const double first = s.Random.Next();
        SparkPath(s.Cr, x, y, 1 + first * s.Random.Next() * 6);
    }
    cairo_fill(s.Cr);
}
void hexagons(const Scene& s) {
    constexpr double corners[6][2] = {{0, -14}, {12, -7}, {12, 7}, {0, 14}, {-12, 7}, {-12, -7}};
    int row = 0;
    for (double y = 0; y < s.Height + 30; y += 26, ++row) {
        // Odd rows start half a column further right, so their corners reach in between the
        // hexagons above: these are 28 high, but the rows lie only 26 apart.
        for (double x = row % 2 * 15; x < s.Width + 30; x += 30) {
            cairo_new_sub_path(s.Cr);
            for (const auto& corner : corners) cairo_line_to(s.Cr, x + corner[0], y + corner[1]);
            cairo_close_path(s.Cr);
        }
    }
    stroke(s.Cr, 1.6);
}
void petals(const Scene& s) {
    const double w = s.Width;
    for (int i = 0; i < 15; ++i) {
        // Undoes the turn after each petal, so that every angle counts from upright; 15 steps of
        // 24 degrees close the circle.
        const Saved saved(s.Cr);
        cairo_translate(s.Cr, s.X, s.Y);
        cairo_rotate(s.Cr, i * 24 * Pi / 180);
        cairo_move_to(s.Cr, 0, -w * 0.2);
        cairo_curve_to(s.Cr, w * 0.09, -w * 0.36, -w * 0.05, -w * 0.46, 0, -w * 0.72);
        cairo_curve_to(s.Cr, w * 0.02, -w * 0.46, -w * 0.09, -w * 0.36, 0, -w * 0.2);
        cairo_fill(s.Cr);
    }
}
void bars(const Scene& s) {
    int i = 0;
    // A bar leans to the right by the picture's height, so the first ones must start that far to
    // the left to cover the upper left corner.
    for (double x = -s.Height; x < s.Width; x += 22, ++i) {
        cairo_move_to(s.Cr, x, s.Height);
        cairo_line_to(s.Cr, x + s.Height, 0);
        stroke(s.Cr, i % 2 ? 7 : 2);
    }
}
void scales(const Scene& s) {
    int row = 0;
    for (double y = 0; y < s.Height + 20; y += 20, ++row) {
        for (double x = row % 2 * 20 - 20; x < s.Width + 20; x += 40) {
            for (double radius : {20.0, 11.0}) {
                // Without a new sub-path, cairo would join each arc to the end of the one before
                // by a straight line.
                cairo_new_sub_path(s.Cr);
                cairo_arc(s.Cr, x + 20, y, radius, Pi, 2 * Pi);
            }
        }
    }
    stroke(s.Cr, 1.8);
}

using Pattern = void (*)(const Scene&);
// Three bits of the hash are the index, so 8 entries are needed, and their order decides which
// card gets which pattern.
constexpr Pattern Patterns[8] = {rays, rings, waves, stars, hexagons, petals, bars, scales};

// Where the figure stands: its icon's square, whether it is mirrored, and the box that it fills.
struct Placement {
    // Left and Top are where the icon's own origin lands, not the corner of Box. When mirrored,
    // the icon's x runs leftwards from Left.
    double Scale, Left, Top;
    bool Mirror;
    Area Box;
};

// The smaller of two scales wins, so the figure keeps within both height and width. A box of 400
// by 400 in a picture of 300 by 300 with the full card's framing could be scaled by 0.649 for the
// height but only 0.6 for the width; it becomes 240 wide and starts at x 30 and y 37.5. The icon's
// box must not be empty, as its sides are divisors.
Placement place(const Icon& icon, std::uint32_t hash, double w, double h, const Framing& framing) {
    constexpr double shifts[4] = {0, -0.03, 0.03, 0};
    const Area& box = icon.Box;
    Placement at{};
    at.Mirror = (hash >> 11) & 1;
    at.Scale = std::min((framing.Foot - framing.Top) * h / box.Height, framing.Fit * w / box.Width);
    const double width = box.Width * at.Scale, height = box.Height * at.Scale;
    double x = (w - width) / 2 + w * shifts[(hash >> 5) & 3], y = framing.Foot * h - height;
    const bool cutLeft = at.Mirror ? icon.CutRight : icon.CutLeft,
               cutRight = at.Mirror ? icon.CutLeft : icon.CutRight;
    // Sides where the icon is cut off are pushed 3 units past the picture's edge, so the clip
    // hides the cut. With both sides cut, the figure keeps its place near the middle.
    if (icon.CutBottom) y = h - height + 3;
    if (cutLeft && !cutRight) x = -3;
    if (cutRight && !cutLeft) x = w - width + 3;
    at.Box = {x, y, width, height};
    // Mirrored, the box's near side must land on the right: with x 30, width 240, box.X 56 and
    // scale 0.6, Left is 303.6, and 303.6 - 33.6 gives the right edge, 270.
    at.Left = at.Mirror ? x + width + box.X * at.Scale : x - box.X * at.Scale;
    at.Top = y - box.Y * at.Scale;
    return at;
}

void figurePath(cairo_t* cr, const Icon& icon, const Placement& at, double dx = 0, double dy = 0) {
    cairo_matrix_t matrix;
    cairo_get_matrix(cr, &matrix);
    // The shift comes before the scale, so dx and dy are in picture units. Points are transformed
    // as they are added, so the matrix can be put back before the caller fills the path.
    cairo_translate(cr, at.Left + dx, at.Top + dy);
    cairo_scale(cr, at.Mirror ? -at.Scale : at.Scale, at.Scale);
    icon.Outline.AppendTo(cr);
    cairo_set_matrix(cr, &matrix);
}

void paintFigure(cairo_t* cr, const Icon& icon, const Placement& at, const Sky& sky, Ink ink, bool lampLeft) {
    PaintSoft(cr, at.Box, 15 * at.Scale, sky.Lamp, 0.5, [&](cairo_t* mask) {
        figurePath(mask, icon, at);
        // Keeps the path for the stroke below, which widens the shape by 20 icon units on each
        // side.
        cairo_fill_preserve(mask);
        cairo_set_line_join(mask, CAIRO_LINE_JOIN_ROUND);
        cairo_set_line_width(mask, 40 * at.Scale);
        cairo_stroke(mask);
    });
    // A pale copy, moved a little towards the lamp, leaves a sliver of light along the edge.
    constexpr double rim = 2.24;
    SetInk(cr, Mix(sky.Lamp, WhiteInk, 0.6));
    figurePath(cr, icon, at, lampLeft ? -rim : rim, -rim);
    cairo_fill(cr);

    // The gradient is given in picture units, so it has to be mirrored by hand to lie on the
    // figure the same way in both directions.
    const double slant = at.Mirror ? -1 : 1;
    SetLinear(cr, at.Left + slant * 150 * at.Scale, at.Top, at.Left + slant * 330 * at.Scale,
              at.Top + 512 * at.Scale,
              {{0, Mix(sky.Shade, ink, 0.25)}, {0.5, Mix(sky.Shade, ink, 0.72)}, {1, ink}});
    figurePath(cr, icon, at);
    cairo_fill(cr);
}

// The rainbow and the sparks of foil cards.
void paintFoil(cairo_t* cr, std::uint32_t hash, double w, double h) {
    constexpr Ink colours[5] = {{0xFF5FA8}, {0xFFD24D}, {0x6BFF9A}, {0x4FD8FF}, {0x9A78FF}};
    Stops stops;
    // Thirteen stops take the five colours in turn, a little over two and a half rounds, with
    // strong and weak ones alternating.
    for (int i = 0; i <= 12; ++i) stops.push_back({i / 12.0, colours[i % 5], i % 2 ? 0.95 : 0.55});
    cairo_push_group(cr);
    SetLinear(cr, 0, 0, w, h * 0.9, stops);
    cairo_paint(cr);
    cairo_pop_group_to_source(cr);
    {
        const Saved saved(cr);
        // The operator holds only inside this block; the hatching and sparks below are painted in
        // the normal way.
        cairo_set_operator(cr, CAIRO_OPERATOR_HARD_LIGHT);
        cairo_paint_with_alpha(cr, 0.5);
    }
    SetInk(cr, WhiteInk, 0.22);
    for (double x = -h; x < w; x += 7) {
        cairo_move_to(cr, x, h);
        cairo_line_to(cr, x + h, 0);
    }
    stroke(cr, 1.2);
    // Numbers of its own, so that the rest of the picture is that of the plain card.
    ArtRandom random(hash ^ 0xF01);
    SetInk(cr, WhiteInk, 0.95);
    for (int i = 0; i < 26; ++i) {
        // Sparks shrink with pictures narrower than 300: at 120 the random part of their size is
        // multiplied by 0.4.
        const double size = 1.5 + random.Next() * 4.5 * std::min(1.0, w / 300), x = random.Next() * w;
        SparkPath(cr, x, random.Next() * h, size);
    }
    cairo_fill(cr);
}

void fillRidge(cairo_t* cr, ArtRandom& random, double w, double h, double y, double amplitude, bool crags,
               Ink top, Ink foot) {
    // The colour starts at y - amplitude, the highest that RidgePath lets the outline rise.
    SetLinear(cr, 0, y - amplitude, 0, h, {{0, top}, {1, foot}});
    RidgePath(cr, random, w, h, y, amplitude, crags);
    cairo_fill(cr);
}

} // namespace

void SparkPath(cairo_t* cr, double x, double y, double size) {
    const double tip = 1.8 * size, waist = 0.17 * size;
    cairo_move_to(cr, x, y - tip);
    for (int i = 1; i <= 4; ++i) {
        const double turn = i * Pi / 2, px = x + tip * std::sin(turn), py = y - tip * std::cos(turn);
        // Both control points of a side are the same point close to the centre, which pulls the
        // side inwards and leaves thin tips. Size 5 gives a star 18 units across.
        const double cx = x + waist * std::sin(turn - Pi / 4) * 1.4,
                     cy = y - waist * std::cos(turn - Pi / 4) * 1.4;
        cairo_curve_to(cr, cx, cy, cx, cy, px, py);
    }
    cairo_close_path(cr);
}

void RidgePath(cairo_t* cr, ArtRandom& random, double w, double h, double y, double amplitude, bool crags,
               double beyond) {
    double phase[3], pace[3];
    // Phases and paces are drawn for crags too, though only hills use them; skipping them there
    // would shift the numbers that follow.
    for (double& p : phase) p = random.Next() * 2 * Pi;
    for (int i = 0; i < 3; ++i)
        pace[i] = std::array{1.0, 2.0, 5.0}[static_cast<std::size_t>(i)] + random.Next() * (i + 1);
    cairo_move_to(cr, -beyond, h + 2);
    if (crags) {
        cairo_line_to(cr, -beyond, y);
        bool up = true;
        for (double x = -beyond; x < w + beyond - 2; up = !up) {
            // Peaks and dips alternate, 3.5 to 10.5 percent of the width apart. The width must be
            // above 0, or x would not advance and the loop would not end.
            x += w * (0.035 + random.Next() * 0.07);
            cairo_line_to(cr, x, y + (up ? -1 : 1) * amplitude * (0.2 + random.Next() * 0.8));
        }
    } else {
        for (double x = -beyond; x <= w + beyond; x += 4) {
            // t makes one full turn across the width, and half of each pace is used, so the three
            // waves repeat about 0.5 to 1, 1 to 2 and 2.5 to 4 times.
            const double t = x / w * 2 * Pi;
            cairo_line_to(cr, x,
                          y + amplitude * (std::sin(t * pace[0] * 0.5 + phase[0]) * 0.6 +
                                           std::sin(t * pace[1] * 0.5 + phase[1]) * 0.3 +
                                           std::sin(t * pace[2] * 0.5 + phase[2]) * 0.1));
        }
    }
    cairo_line_to(cr, w + beyond + 2, h + 2);
    cairo_close_path(cr);
}

void PaintPicture(cairo_t* cr, const ArtStyle& style, const PictureSubject& subject, double w, double h,
                  const Framing& framing) {
    // Bits 0 and 1 choose the sky, 2 to 4 the pattern, 5 and 6 the shift of figure and lamp, 9 and
    // 10 the lamp's size, 11 the mirroring, 12 crags for neutral cards, and higher ones scenery
    // and plants. Changing a shift repaints existing cards.
    const std::uint32_t hash = HashOf(subject.Id);
    ArtRandom random(hash);
    const AlignmentStyle& look = style.Alignment(subject.Alignment);
    const Sky& sky = look.Skies[(hash & 3) % look.Skies.size()];
    // The names are bound by the order of Sky's members, not by their names.
    const auto [lamp, middle, shade] = sky;
    const Ink ink = look.Deep;
    const Icon& icon = style.IconNamed(subject.Figure);
    const Placement at = place(icon, hash, w, h, framing);

    constexpr double lampSizes[4] = {0.80, 0.92, 0.86, 1.0}, lampShifts[4] = {0.5, 0.38, 0.62, 0.5};
    const double radius = std::min(w, h) * 0.5 * lampSizes[(hash >> 9) & 3];
    const double cx = at.Box.X + at.Box.Width * lampShifts[(hash >> 5) & 3];
    // At most a quarter of the lamp's radius may rise above the upper edge.
    const double cy = std::max(radius * 0.75, at.Box.Y + at.Box.Height * 0.4);
    const bool crags = look.Name == "evil" || (look.Name == "neutral" && ((hash >> 12) & 1));

    const Saved saved(cr);
    cairo_rectangle(cr, 0, 0, w, h);
    cairo_clip(cr);

    // Sky, glow, pattern, lamp.
    SetLinear(cr, 0, 0, 0, h, {{0, Mix(shade, middle, 0.25)}, {0.5, middle}, {0.85, Mix(middle, lamp, 0.6)}});
    cairo_paint(cr);
    SetRadial(cr, cx, cy, std::max(w, h) * 0.72, {{0, lamp}, {0.42, lamp, 0.42}, {1, lamp, 0}});
    cairo_paint(cr);
    // Only the pattern's coverage is kept. It then serves as a mask for the lamp's colour, so
    // overlapping shapes do not add up to a stronger tint than 0.24.
    cairo_push_group_with_content(cr, CAIRO_CONTENT_ALPHA);
    SetInk(cr, BlackInk);
    Patterns[(hash >> 2) & 7]({cr, random, w, h, cx, cy});
    cairo_pattern_t* pattern = cairo_pop_group(cr);
    SetInk(cr, lamp, 0.24);
    cairo_mask(cr, pattern);
    cairo_pattern_destroy(pattern);
    SetInk(cr, lamp, 0.25);
    Circle(cr, cx, cy, radius * 1.12);
    cairo_fill(cr);
    const bool evil = look.Name == "evil";
    cairo_push_group(cr);
    SetRadial(cr, cx - radius * 0.15, cy - radius * 0.2, radius * 1.2,
              {{0, Mix(lamp, WhiteInk, evil ? 0.45 : 0.95)},
               {0.55, Mix(lamp, WhiteInk, evil ? 0.12 : 0.35)},
               {1, Mix(lamp, middle, 0.38)}});
    Circle(cr, cx, cy, radius);
    cairo_fill(cr);
    cairo_pop_group_to_source(cr);
    cairo_paint_with_alpha(cr, 0.92);

    // Two buildings or trees, and two ridges, paler towards their foot as if mist lay there.
    const Ink far = Mix(middle, shade, 0.42), near = Mix(shade, middle, 0.16), front = Mix(shade, ink, 0.62);
    const double horizon = h * (0.68 + random.Next() * 0.05);
    for (int side : {0, 1}) {
        const double size = std::min(w, h) * (0.20 + random.Next() * 0.18);
        const double x = (side ? 0.98 : 0.02) * w + (random.Next() - 0.5) * w * 0.16 - size / 2;
        const std::string& name = look.Scenery[(hash >> (13 + side * 4)) % look.Scenery.size()];
        PaintIcon(cr, style.IconNamed(name), x, horizon - size * 0.84, size, far);
        // These two numbers are thrown away but belong to the sequence: without them the right
        // side, the ridges and the dots would all change.
        if (side == 0) random.Next(), random.Next();
    }
    fillRidge(cr, random, w, h, horizon, h * 0.045, crags, far, Mix(far, lamp, 0.42));
    fillRidge(cr, random, w, h, h * 0.81, h * 0.04, crags, near, Mix(near, middle, 0.55));
    // Painted before the figure, so the rainbow colours only what lies behind it.
    if (subject.Foil) paintFoil(cr, hash, w, h);

    paintFigure(cr, icon, at, sky, ink, cx < w / 2);

    // Mist, then the ground in front with its plants, dots of light and dark corners.
    SetLinear(cr, 0, h * 0.62, 0, h, {{0, lamp, 0}, {1, Mix(lamp, middle, 0.4), 0.275}});
    cairo_rectangle(cr, 0, h * 0.62, w, h * 0.38);
    cairo_fill(cr);
    fillRidge(cr, random, w, h, h * 0.95, h * 0.025, crags, front, ink);
    const Icon& plant = style.IconNamed(look.Plants[((hash >> 20) & 1) % look.Plants.size()]);
    const double size = std::min(w, h) * 0.46;
    PaintIcon(cr, plant, -size * 0.42, h - size * 0.82, size, ink);
    {
        const Saved mirrored(cr);
        // From here x runs leftwards from the right edge, so the same plant grows in from the
        // other side, set a little further out and lower.
        cairo_translate(cr, w, 0);
        cairo_scale(cr, -1, 1);
        PaintIcon(cr, plant, -size * 0.5, h - size * 0.7, size, ink);
    }
    for (int i = 0; i < 18; ++i) {
        const double x = random.Next() * w, y = random.Next() * h * 0.9;
        const double dot = (0.7 + random.Next() * 1.9) * std::min(1.0, w / 260);
        SetInk(cr, WhiteInk, 0.25 + random.Next() * 0.6);
        Circle(cr, x, y, dot);
        cairo_fill(cr);
    }
    // Clear up to 60 percent of the radius, then darker outwards. It comes last, so it dims every
    // layer.
    SetRadial(cr, w / 2, h * 0.46, std::hypot(w, h) * 0.56, {{0.6, ink, 0}, {1, ink, 0.6}});
    cairo_paint(cr);
}

} // namespace art_build

/*
 * Paints the small shared parts: coins, badges, gems, name plates, portraits and the emblem.
 * Shapes are drawn from the back to the front, usually shadow, body, edge and then the number or
 * icon, so the order of the calls decides what stays visible. Badges, gems and portraits are drawn
 * in a fixed unit system that is scaled to the asked size inside a Saved block. Colours come from
 * ArtStyle or from constants here, and helpers such as lookOf, crestPath and gemOutline choose the
 * form. The functions begin their shapes on an empty path and leave it empty, because Cairo would
 * otherwise paint leftovers too.
 */
#include "Ornaments.h"

#include "ArtStyle.h"
#include "CardPicture.h"
#include "Lettering.h"

#include <cairo.h>
#include <cmath>
#include <numbers>

namespace art_build {

namespace {

// One badge's form and colours, in units around its middle at (0, 0). Top, Middle and Bottom are
// the stops of the gradient in PaintBadge, and Edge surrounds the number.
struct BadgeLook {
    std::string_view Outline;
    Ink Top, Middle, Bottom, Edge;
    // From the middle of the badge to the baseline, in parts of the number's size, then units.
    double Baseline, Lift;
};

const BadgeLook& lookOf(Badge badge) {
    // The rows stand in the order of the enum Badge, whose value is the index. A new badge needs
    // its row at the same place.
    static constexpr BadgeLook looks[] = {
        {"M0 -52 C8 -40 22 -34 44 -30 C40 -12 44 6 50 14 C34 20 12 34 0 54 C-12 34 -34 20 -50 14 C-44 6 -40 "
         "-12 -44 "
         "-30 C-22 -34 -8 -40 0 -52Z",
         {0xFF8A5C},
         {0xD93A22},
         {0x7A1210},
         {0x1A0A08},
         0.31,
         0},
        {"M-44 -44 C-26 -40 -12 -44 0 -52 C12 -44 26 -40 44 -44 C48 -6 40 30 0 54 C-40 30 -48 -6 -44 -44Z",
         {0x9CCBFF},
         {0x3C78C4},
         {0x16305F},
         {0x1A0A08},
         0.31,
         -2},
        {"M0 46C-14 32 -52 12 -52 -18C-52 -40 -36 -50 -22 -50C-11 -50 -4 -44 0 -36C4 -44 11 -50 22 -50C36 "
         "-50 52 -40 "
         "52 -18C52 12 14 32 0 46Z",
         {0xFF8F7A},
         {0xDB2F3A},
         {0x7C0E22},
         {0x330610},
         0.276,
         0},
    };
    return looks[static_cast<int>(badge)];
}

// The upper edge of the name plate from left to right: an arch, steps, a wave, thorns, or a plain rise.
void crestPath(cairo_t* cr, const std::string& alignment, double x0, double x1, double y) {
    const double w = x1 - x0, c = (x0 + x1) / 2, h = 11;
    // Cairo knows only cubic curves. A quadratic one becomes cubic by putting each control point
    // two thirds of the way from an end to the old control point: from 0 over 30 to 60 gives 20
    // and 40. It needs a current point.
    const auto quad = [cr](double qx, double qy, double x, double y2) {
        double fromX, fromY;
        cairo_get_current_point(cr, &fromX, &fromY);
        cairo_curve_to(cr, fromX + (qx - fromX) * 2 / 3, fromY + (qy - fromY) * 2 / 3, x + (qx - x) * 2 / 3,
                       y2 + (qy - y2) * 2 / 3, x, y2);
    };
    if (alignment == "good") {
        // In each branch the first line_to acts as a move_to, provided that the path is empty.
        // With a point left over, a stray line would lead to the crest.
        cairo_line_to(cr, x0, y);
        quad(c - w * 0.22, y - 1, c - w * 0.13, y - h * 0.45);
        quad(c, y - h * 1.75, c + w * 0.13, y - h * 0.45);
        quad(c + w * 0.22, y - 1, x1, y);
    } else if (alignment == "sage") {
        cairo_line_to(cr, x0, y);
        // Distances from the middle in parts of the width, and heights in parts of h. At a width
        // of 200 the left steps stand 60, 40 and 20 before the middle and rise to 3.74, 7.37 and
        // 11 units. The second loop runs the same steps backwards.
        const double edges[] = {0.30, 0.20, 0.10}, rises[] = {0, 0.34, 0.67, 1};
        for (int i = 0; i < 3; ++i) {
            cairo_line_to(cr, c - w * edges[i], y - h * rises[i]);
            cairo_line_to(cr, c - w * edges[i], y - h * rises[i + 1]);
        }
        for (int i = 2; i >= 0; --i) {
            cairo_line_to(cr, c + w * edges[i], y - h * rises[i + 1]);
            cairo_line_to(cr, c + w * edges[i], y - h * rises[i]);
        }
        cairo_line_to(cr, x1, y);
    } else if (alignment == "wild") {
        // Takes positions in parts of the width and heights in parts of h, counted upwards;
        // negative heights dip below y.
        const auto curve = [&](double a, double ay, double b, double by, double to, double toY) {
            cairo_curve_to(cr, x0 + w * a, y - h * ay, x0 + w * b, y - h * by, x0 + w * to, y - h * toY);
        };
        cairo_line_to(cr, x0, y - h * 0.3);
        curve(0.10, 1.2, 0.17, -0.3, 0.27, 0.15);
        curve(0.36, 0.55, 0.43, 1.5, 0.50, 1.05);
        curve(0.57, 0.6, 0.64, -0.5, 0.73, 0.15);
        curve(0.82, 0.8, 0.90, -0.1, 1, 0.55);
    } else if (alignment == "evil") {
        constexpr int thorns = 6;
        constexpr double tall = 13;
        cairo_line_to(cr, x0, y - tall * 0.9);
        for (int i = 1; i <= thorns; ++i) {
            const double x = x0 + w * i / thorns;
            // The control point below y pulls the edge down between the tips. Ordinary tips are
            // 11.7 high and the middle one 16.25; halfway between two ordinary tips the edge is
            // still about 2.3 above y, so the area itself stays covered.
            quad(x - w / thorns / 2, y + tall * 0.55, x, y - tall * (i == thorns / 2 ? 1.25 : 0.9));
        }
    } else {
        // An alignment with no form of its own gets this plain rise.
        cairo_line_to(cr, x0, y);
        cairo_line_to(cr, c - w * 0.16, y);
        cairo_line_to(cr, c - w * 0.12, y - h * 0.6);
        cairo_line_to(cr, c + w * 0.12, y - h * 0.6);
        cairo_line_to(cr, c + w * 0.16, y);
        cairo_line_to(cr, x1, y);
    }
}

std::string_view gemOutline(std::string_view rarity) {
    if (rarity == "uncommon") return "M0-10L9 0L0 10L-9 0Z";
    if (rarity == "rare") return "M0-10L8.7-5L8.7 5L0 10L-8.7 5L-8.7-5Z";
    if (rarity == "legendary")
        return "M0-12L3-4.6L10-6L5.6 0L10 6L3 4.6L0 12L-3 4.6L-10 6L-5.6 0L-10-6L-3-4.6Z";
    // Any other rarity gets a disk of radius 8. The legendary star reaches 12 from the middle
    // where the others stay within 10, so it comes out larger than the size given to PaintGem.
    return "M0-8A8 8 0 1 1 0 8A8 8 0 1 1 0-8Z";
}

} // namespace

Stops PlateStops(const AlignmentStyle& look) {
    return {{0, Mix(look.Base, look.Dark, 0.35)}, {1, Mix(look.Dark, look.Deep, 0.25)}};
}

void PaintNamePlate(cairo_t* cr, const AlignmentStyle& look, const Area& area, Ink edge) {
    const double right = area.X + area.Width, bottom = area.Y + area.Height;
    // Closes the crest to a full plate, moved down by `shift`. The new path is what lets crestPath
    // start cleanly.
    const auto plate = [&](double shift) {
        cairo_new_path(cr);
        crestPath(cr, look.Name, area.X, right, area.Y + shift);
        cairo_line_to(cr, right, bottom + shift);
        cairo_line_to(cr, area.X, bottom + shift);
        cairo_close_path(cr);
    };
    // Moved up by 4 and painted first, this copy shows only as a dark band above the crest.
    plate(-4);
    SetInk(cr, look.Deep, 0.45);
    cairo_fill(cr);
    plate(0);
    // The gradient begins 14 above the area because the crest rises over it.
    SetLinear(cr, 0, area.Y - 14, 0, bottom, PlateStops(look));
    cairo_fill(cr);
    // The fill has emptied the path. The crest is built again, left open, so that the line runs
    // along the upper edge and not round the plate.
    crestPath(cr, look.Name, area.X, right, area.Y);
    SetInk(cr, edge);
    cairo_set_line_width(cr, 2.2);
    cairo_stroke(cr);
}

Stops GiltStops() {
    return {{0, {0xFCE9B8}}, {0.45, {0xE3B968}}, {1, {0x7A4E1E}}};
}

void PaintEmblem(cairo_t* cr) {
    constexpr Ink night{0x0B1128};
    constexpr double middle = 32, disk = 22;
    for (int i = 0; i < 8; ++i) {
        // Undoes the turn after each ray; otherwise the angles would add up.
        const Saved turned(cr);
        cairo_translate(cr, middle, middle);
        cairo_rotate(cr, i * std::numbers::pi / 4);
        // The foot of the ray lies 20 from the middle, inside the disk of 22 that is painted over
        // it. The tip at 31 stays 1 short of the square's edge.
        cairo_move_to(cr, -8, -disk + 2);
        cairo_line_to(cr, 0, -31);
        cairo_line_to(cr, 8, -disk + 2);
        SetInk(cr, {0xF3BE4A});
        cairo_fill(cr);
    }
    Circle(cr, middle, middle, disk);
    SetInk(cr, night);
    cairo_fill_preserve(cr);
    SetLinear(cr, 12, 10, 44, 54, GiltStops());
    cairo_set_line_width(cr, 4);
    cairo_stroke(cr);
    SetInk(cr, {0xFCE9B8});
    LinePath(cr, "Q", {Face::Display, 36, true}, middle, middle + 12);
    cairo_fill(cr);
}

void PaintCoin(cairo_t* cr, double x, double y, double r, bool gold, std::string_view number) {
    const Ink light{gold ? 0xFFF3C4u : 0xFFFFFFu}, base{gold ? 0xF3BE4Au : 0xC3CDDBu};
    const Ink dark{gold ? 0xA86418u : 0x6F7E95u}, deep{gold ? 0x5A2E0Au : 0x2A3446u};
    SetInk(cr, BlackInk, 0.45);
    // The shadow is a little larger and lower than the coin, so it shows mostly below it.
    Circle(cr, x, y + r * 0.09, r * 1.05);
    cairo_fill(cr);
    SetLinear(cr, x - r, y - r, x + r * 0.4, y + r, {{0, light}, {0.45, base}, {1, dark}});
    Circle(cr, x, y, r);
    cairo_fill_preserve(cr);
    SetInk(cr, deep);
    cairo_set_line_width(cr, r * 0.06);
    cairo_stroke(cr);

    SetInk(cr, dark, 0.8);
    // 28 notches, just under 13 degrees apart, lie between the inner disk at 0.74 and the rim.
    // Each move_to starts a piece of its own, so one stroke draws them together.
    for (int i = 0; i < 28; ++i) {
        const double angle = i / 28.0 * 2 * std::numbers::pi;
        cairo_move_to(cr, x + std::cos(angle) * r * 0.84, y + std::sin(angle) * r * 0.84);
        cairo_line_to(cr, x + std::cos(angle) * r * 0.93, y + std::sin(angle) * r * 0.93);
    }
    cairo_set_line_width(cr, r * 0.05);
    cairo_stroke(cr);

    // The colours run from dark to light, against those of the rim, which makes the inner disk
    // look sunk.
    SetLinear(cr, x - r * 0.44, y - r * 0.74, x + r * 0.44, y + r * 0.74,
              {{0, dark}, {0.5, base}, {1, light}});
    Circle(cr, x, y, r * 0.74);
    cairo_fill_preserve(cr);
    SetInk(cr, dark);
    cairo_set_line_width(cr, r * 0.04);
    cairo_stroke(cr);
    if (number.empty()) return;
    SetInk(cr, deep);
    LinePath(cr, number, NumberLettering(r * 1.34), x, y + r * 0.44);
    cairo_fill(cr);
}

void PaintBadge(cairo_t* cr, Badge badge, double x, double y, double height, std::string_view number,
                double numberSize) {
    const BadgeLook& look = lookOf(badge);
    const VectorPath outline(look.Outline);
    const Saved saved(cr);
    cairo_translate(cr, x, y);
    // From here on the badge is 106 units high: a height of 53 halves everything, the number
    // included.
    cairo_scale(cr, height / 106, height / 106);
    cairo_set_line_join(cr, CAIRO_LINE_JOIN_ROUND);

    // Fill and stroke of the shadow overlap. Painted solid into a group and then laid down at half
    // opacity, they give one even tone. The shift by 5 ends with the group, as Cairo restores its
    // state there.
    cairo_push_group(cr);
    cairo_translate(cr, 0, 5);
    outline.AppendTo(cr);
    SetInk(cr, BlackInk);
    cairo_fill_preserve(cr);
    cairo_set_line_width(cr, 12);
    cairo_stroke(cr);
    cairo_pop_group_to_source(cr);
    cairo_paint_with_alpha(cr, 0.5);

    outline.AppendTo(cr);
    SetInk(cr, {0x2A1608});
    // The three layers share one outline. The fill hides the inner half of this dark line and the
    // gilt line covers 2.5 to either side, so 4 units of dark remain outside.
    cairo_set_line_width(cr, 13);
    cairo_stroke_preserve(cr);
    SetLinear(cr, 0, -52, 0, 54, {{0, look.Top}, {0.42, look.Middle}, {1, look.Bottom}});
    cairo_fill_preserve(cr);
    SetInk(cr, {0xF2CF86});
    cairo_set_line_width(cr, 5);
    cairo_stroke(cr);
    if (number.empty()) return;
    // Three figures still fit between the edges.
    const double width = TextWidth(cr, number, NumberLettering(numberSize));
    // A number 100 wide at size 62 shrinks to 49.6. The baseline below is taken from the reduced
    // size, so a smaller number stays in the middle.
    const double size = numberSize * std::min(1.0, 80 / width);
    PaintNumber(cr, number, size, 0, size * look.Baseline + look.Lift, look.Edge);
}

void PaintGem(cairo_t* cr, const ArtStyle& style, std::string_view rarity, double x, double y, double size) {
    const Ink colour = style.Rarity(rarity);
    const Saved saved(cr);
    cairo_translate(cr, x, y);
    // The outlines are about 20 units high, so size 40 doubles them.
    cairo_scale(cr, size / 20, size / 20);
    VectorPath(gemOutline(rarity)).AppendTo(cr);
    SetLinear(cr, -6, -10, 6, 10, {{0, WhiteInk}, {0.4, colour}, {1, Mix(colour, BlackInk, 0.45)}});
    cairo_fill_preserve(cr);
    SetInk(cr, Mix(colour, BlackInk, 0.72));
    cairo_set_line_width(cr, 1.6);
    cairo_set_line_join(cr, CAIRO_LINE_JOIN_ROUND);
    cairo_stroke(cr);
}

void PaintAlignmentCoin(cairo_t* cr, const ArtStyle& style, std::string_view alignment, double x, double y,
                        double r) {
    const AlignmentStyle& look = style.Alignment(alignment);
    SetInk(cr, BlackInk, 0.45);
    Circle(cr, x, y + r * 0.1, r * 1.05);
    cairo_fill(cr);
    SetLinear(cr, x - r, y - r, x + r * 0.4, y + r, {{0, look.Light}, {0.5, look.Base}, {1, look.Dark}});
    Circle(cr, x, y, r);
    cairo_fill_preserve(cr);
    SetInk(cr, look.Deep);
    cairo_set_line_width(cr, r * 0.075);
    cairo_stroke(cr);
    SetInk(cr, Mix(look.Dark, look.Base, 0.25));
    Circle(cr, x, y, r * 0.775);
    cairo_fill_preserve(cr);
    SetInk(cr, look.Light);
    cairo_set_line_width(cr, r * 0.06);
    cairo_stroke(cr);
    // The icon's square is 1.1 radii wide around the middle, and its corners just touch the edge
    // of the inner disk at 0.775.
    PaintIcon(cr, style.IconNamed(look.Icon), x - r * 0.55, y - r * 0.55, r * 1.1, look.Light);
}

void PaintPortrait(cairo_t* cr, const ArtStyle& style, const std::string& id, const std::string& alignment,
                   const std::string& figure, double size) {
    const Saved saved(cr);
    cairo_scale(cr, size / 100, size / 100);
    SetInk(cr, {0x1A0E06});
    Circle(cr, 50, 50, 49.5);
    cairo_fill(cr);
    {
        // The clip has to end with this block, or it would cut off the ring, which lies outside
        // 44.5.
        const Saved clipped(cr);
        Circle(cr, 50, 50, 44.5);
        cairo_clip(cr);
        cairo_translate(cr, 6, 6);
        PaintPicture(cr, style, {id, alignment, figure}, 88, 88, AvatarFraming);
    }
    SetLinear(cr, 3, 3, 60, 97, GiltStops());
    Circle(cr, 50, 50, 47);
    cairo_set_line_width(cr, 4.5);
    cairo_stroke(cr);
    // Covers the distance from 43.3 to 44.7 and so hides both the rim of the clip and the sides of
    // the picture, which end 44 from the middle.
    SetInk(cr, style.Alignment(alignment).Deep);
    Circle(cr, 50, 50, 44);
    cairo_set_line_width(cr, 1.4);
    cairo_stroke(cr);
}

} // namespace art_build

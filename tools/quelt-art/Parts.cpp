/*
 * Plans the bundles of small pictures: icons, signs, particles, banners, tiles and parts of card
 * faces. PartBundles reads names from JSON, adds the tables built in here, and turns every entry
 * into a PictureAsset with a file name, a string of inputs, a size, a scale and a paint function.
 * Those functions hold their own shared pointer to the style, but refer to table entries by
 * address, which works because the tables live as long as the program. A painter draws in units
 * from the top left corner, so its constants have to agree with the size given to PictureAsset.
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

// One row of a table of pictures. The name becomes the file name, the size is in units, and the
// painter gets the style even where it has no use for it.
struct Part {
    const char* Name;
    double Width, Height;
    std::function<void(cairo_t*, const ArtStyle&)> Paint;
};

// The stroke is centred on the outline, so half of `width` lies outside it and the picture needs
// room for that. The tab's outline runs from 1 to 35 and from 1 to 29; with a width of 2 it fills
// its 36 by 30 exactly.
void fillOutlined(cairo_t* cr, const char* outline, Ink fill, Ink edge, double width) {
    VectorPath(outline).AppendTo(cr);
    SetInk(cr, fill);
    // Keeps the path, so that the stroke below follows the same outline.
    cairo_fill_preserve(cr);
    SetInk(cr, edge);
    cairo_set_line_width(cr, width);
    cairo_set_line_join(cr, CAIRO_LINE_JOIN_ROUND);
    cairo_stroke(cr);
}

void paintTab(cairo_t* cr, const ArtStyle& style, const char* icon, Ink colour) {
    fillOutlined(cr, "M18 1L35 8L31 24L18 29L5 24L1 8Z", colour, {0x0A0512}, 2);
    PaintIcon(cr, style.IconNamed(icon), 9, 5.5, 18, WhiteInk);
}

void paintClash(cairo_t* cr, const ArtStyle& style) {
    // The diamond is 46 wide in a picture of 50. Its pointed corners reach about 1.7 units beyond
    // the path at a line width of 2.4, and these 2 units hold them.
    cairo_translate(cr, 2, 2);
    VectorPath("M23 0L46 23L23 46L0 23Z").AppendTo(cr);
    SetInk(cr, {0x0A0F26});
    cairo_fill_preserve(cr);
    SetLinear(cr, 0, 0, 0, 46, {{0, {0xFBDD98}}, {1, {0xA8702C}}});
    cairo_set_line_width(cr, 2.4);
    cairo_stroke(cr);
    VectorPath("M23 6L40 23L23 40L6 23Z").AppendTo(cr);
    SetInk(cr, {0xE3B968}, 0.5);
    cairo_set_line_width(cr, 1);
    cairo_stroke(cr);
    PaintIcon(cr, style.IconNamed("sword-clash"), 11, 11, 24, {0xFCE9B8});
}

// White, so that the board gives it the colour of its meaning. The card stands 30 units inside.
void paintGlow(cairo_t* cr, double ring, double halo, double spread) {
    const Area card{30, 30, SmallWidth, SmallHeight};
    // The corner radius grows with the spread, so that the curve keeps the same centre as the
    // card's corner of 9.
    const auto edge = [&](cairo_t* target) {
        Rounded(target, {card.X - spread, card.Y - spread, card.Width + 2 * spread, card.Height + 2 * spread},
                9 + spread);
        cairo_fill(target);
    };
    // A wide, strong blur with a narrow one on top makes the light denser near the card. A halo of
    // 12 gives deviations of 6 and 2.4.
    PaintSoft(cr, card, halo / 2, WhiteInk, 0.9, edge);
    PaintSoft(cr, card, halo / 5, WhiteInk, 0.6, edge);
    // The middle of the line lies half a ring outside the card, so its inner side just touches the
    // card: a ring of 3 covers the units from 0 to 3 outside.
    Rounded(cr, {card.X - ring / 2, card.Y - ring / 2, card.Width + ring, card.Height + ring}, 9 + ring / 2);
    SetInk(cr, WhiteInk);
    cairo_set_line_width(cr, ring);
    cairo_stroke(cr);
    // Nothing shows through the card itself.
    cairo_set_operator(cr, CAIRO_OPERATOR_CLEAR);
    // This has to stay the last step, after both blurs and the ring, which paint over the card's
    // place. The operator is not set back, so anything drawn later on this context would erase
    // too.
    Rounded(cr, card, 9);
    cairo_fill(cr);
}

// The coins have a radius of 20 around (22, 22), which leaves 2 units above and at the sides and 4
// below.
const Part CardParts[] = {
    {"coin_gold", 44, 46, [](cairo_t* cr, auto&) { PaintCoin(cr, 22, 22, 20, true); }},
    {"coin_silver", 44, 46, [](cairo_t* cr, auto&) { PaintCoin(cr, 22, 22, 20, false); }},
    {"coin_good", 44, 46,
     [](cairo_t* cr, auto& style) { PaintAlignmentCoin(cr, style, "good", 22, 22, 20); }},
    {"coin_sage", 44, 46,
     [](cairo_t* cr, auto& style) { PaintAlignmentCoin(cr, style, "sage", 22, 22, 20); }},
    {"coin_wild", 44, 46,
     [](cairo_t* cr, auto& style) { PaintAlignmentCoin(cr, style, "wild", 22, 22, 20); }},
    {"coin_evil", 44, 46,
     [](cairo_t* cr, auto& style) { PaintAlignmentCoin(cr, style, "evil", 22, 22, 20); }},
    {"offense", 62, 66, [](cairo_t* cr, auto&) { PaintBadge(cr, Badge::Offense, 31, 32, 58, {}); }},
    {"defense", 62, 66, [](cairo_t* cr, auto&) { PaintBadge(cr, Badge::Defense, 31, 32, 58, {}); }},
    {"health", 68, 66, [](cairo_t* cr, auto&) { PaintBadge(cr, Badge::Health, 34, 33, 58, {}); }},
    {"gem_common", 28, 28, [](cairo_t* cr, auto& style) { PaintGem(cr, style, "common", 14, 14, 22); }},
    {"gem_uncommon", 28, 28, [](cairo_t* cr, auto& style) { PaintGem(cr, style, "uncommon", 14, 14, 22); }},
    {"gem_rare", 28, 28, [](cairo_t* cr, auto& style) { PaintGem(cr, style, "rare", 14, 14, 22); }},
    {"gem_legendary", 28, 28, [](cairo_t* cr, auto& style) { PaintGem(cr, style, "legendary", 14, 14, 22); }},
    {"tab_attack", 36, 30,
     [](cairo_t* cr, auto& style) { paintTab(cr, style, "crossed-swords", {0xD23A20}); }},
    {"tab_block", 36, 30, [](cairo_t* cr, auto& style) { paintTab(cr, style, "shield", {0x2F74C8}); }},
    {"clash", 50, 50, paintClash},
    {"wound", 56, 46,
     [](cairo_t* cr, auto&) {
         cairo_translate(cr, 2, 2);
         fillOutlined(
             cr,
             "M26 0L31 7L40 2L40 11L51 13L44 20L52 28L41 30L39 40L30 35L25 42L20 35L11 40L10 30L0 27L8 20L1 "
             "12L12 11L12 2L21 7Z",
             {0xC9141F}, {0xFFE2C9}, 2.2);
     }},
    {"glow_choice", 180, 228, [](cairo_t* cr, auto&) { paintGlow(cr, 3, 12, 4); }},
    {"glow_role", 180, 228, [](cairo_t* cr, auto&) { paintGlow(cr, 2.5, 20, 8); }},
};

BundlePlan partBundle(const Studio& studio) {
    BundlePlan bundle{"cardparts", {}};
    for (const Part& part : CardParts) {
        // The name is part of the inputs, so that two parts of the same style differ in them. With
        // a scale of 2, a coin of 44 by 46 units becomes 88 by 92 pixels.
        bundle.Assets.push_back(PictureAsset(
            std::string(part.Name) + ".png", studio.StyleStamp + part.Name, part.Width, part.Height, 2,
            [&part, style = studio.Style](cairo_t* cr) { part.Paint(cr, *style); }));
    }
    return bundle;
}

// A sign that stands in a line of text, in a square of 48. White ones take the colour of the text.
void paintSign(cairo_t* cr, const ArtStyle& style, const std::string& sign) {
    // The coin without a number and the "1" are painted like coin_gold, the "0" like coin_silver.
    // The plain coin gets an empty text.
    if (sign == "coin" || sign == "0" || sign == "1") {
        PaintCoin(cr, 24, 23.5, 22, sign != "0", sign == "coin" ? "" : sign);
    } else if (sign == "bullet") {
        SetInk(cr, WhiteInk);
        Circle(cr, 24, 28, 6);
        cairo_fill(cr);
    } else {
        const RulesIcon* icon = style.FindRulesIcon(sign);
        // Thrown when the sign is painted, not while PartBundles reads the list.
        if (!icon) throw zub::FormatError("There is no sign " + sign);
        // These two icons pass 20 instead of 0 as the last argument. paintInline in the rules text
        // treats the same two names specially, so a change to the names belongs in both places.
        const bool thin = sign == "offense" || sign == "expend";
        PaintIcon(cr, style.IconNamed(icon->Icon), 1, 1, 46, icon->Plain ? WhiteInk : icon->Colour, 1,
                  thin ? 20 : 0);
    }
}

void paintDivider(cairo_t* cr) {
    SetInk(cr, WhiteInk);
    // The bars cover 0 to 160 and 256 to 416, which leaves a gap of 96 in the middle. Together
    // they need the width of 416 that PartBundles gives to "or".
    for (double x : {0.0, 256.0}) cairo_rectangle(cr, x, 23, 160, 3);
    cairo_fill(cr);
}

struct Banner {
    const char* Name;
    // Light serves the glow, the rays and the lines, Base the middle tones, Dark the ground and
    // the icon.
    Ink Light, Base, Dark;
    const char* Icon; // null where the words are enough
};
constexpr Banner Banners[] = {
    {"banner_mine", {0xFFE9B0}, {0xD9962F}, {0x6E3A12}, "crossed-swords"},
    {"banner_theirs", {0xC4D4FF}, {0x3D57A6}, {0x141E48}, "sands-of-time"},
    {"banner_victory", {0xFFF3CF}, {0xE8A93A}, {0x7A2A3E}, nullptr},
    {"banner_defeat", {0xCDB9E8}, {0x5B3A86}, {0x170D30}, nullptr},
    {"banner_draw", {0xE8ECF4}, {0x7C8AA8}, {0x232B45}, "scales"},
};

// A band of light across the screen, on which the game writes; its ends fade.
void paintBanner(cairo_t* cr, const ArtStyle& style, const Banner& banner) {
    constexpr double width = 1280, height = 200, top = 30, bottom = 170, middle = height / 2;
    // Everything up to the pop goes into a group, so that the fade at the ends applies once to the
    // finished band and not to every layer by itself.
    cairo_push_group(cr);
    SetLinear(cr, 0, top, 0, bottom,
              {{0, Mix(banner.Dark, banner.Base, 0.35)},
               {0.5, Mix(banner.Dark, banner.Base, 0.1)},
               {1, banner.Dark}});
    cairo_rectangle(cr, 0, top, width, bottom - top);
    cairo_fill(cr);
    {
        // The glow, the rays and the icon reach beyond the band; the clip cuts them at 30 and 170.
        // It ends with this block, before the lines are drawn.
        const Saved clipped(cr);
        cairo_rectangle(cr, 0, top, width, bottom - top);
        cairo_clip(cr);
        // The last stop is fully transparent, so painting the whole clip leaves no visible edge at
        // the radius of 480.
        SetRadial(cr, width / 2, middle, 480,
                  {{0, banner.Light, 0.55}, {0.5, banner.Base, 0.3}, {1, banner.Base, 0}});
        cairo_paint(cr);
        SetInk(cr, banner.Light, 0.08);
        // 32 rays, one every 11.25 degrees, go once around the middle. Each is 0.06 radians wide,
        // about a third of the step. Their length of 900 carries them past the ends of the
        // picture, which are 640 away.
        for (int i = 0; i < 32; ++i) {
            const double angle = i * std::numbers::pi / 16;
            cairo_move_to(cr, width / 2, middle);
            cairo_line_to(cr, width / 2 + 900 * std::cos(angle - 0.03),
                          middle + 900 * std::sin(angle - 0.03));
            cairo_line_to(cr, width / 2 + 900 * std::cos(angle + 0.03),
                          middle + 900 * std::sin(angle + 0.03));
            cairo_close_path(cr);
        }
        cairo_fill(cr);
        // The icon's square runs from 10 to 190 and is higher than the band, so it has to be
        // painted while the clip holds.
        if (banner.Icon)
            PaintIcon(cr, style.IconNamed(banner.Icon), width / 2 - 90, middle - 90, 180, banner.Dark, 0.35);
    }
    SetInk(cr, banner.Light, 0.9);
    // Both lines lie inside the band: the upper from 30 to 32, the lower from 168 to 170.
    for (double y : {top, bottom - 2}) cairo_rectangle(cr, 0, y, width, 2);
    cairo_fill(cr);
    SetInk(cr, banner.Light, 0.35);
    // The thin lines stand 6 units in from either edge: the upper starts at 36, the lower ends at
    // 164.
    for (double y : {top + 6, bottom - 7}) cairo_rectangle(cr, 0, y, width, 1);
    cairo_fill(cr);
    // The finished group becomes the source that the mask below lets through.
    cairo_pop_group_to_source(cr);
    // Fully opaque from 320 to 960 and transparent at 0 and 1280. A mask uses nothing but alpha,
    // so the black of the stops does not show.
    cairo_pattern_t* fade = cairo_pattern_create_linear(0, 0, width, 0);
    for (const auto& [at, alpha] : {std::pair{0.0, 0.0}, {0.25, 1.0}, {0.75, 1.0}, {1.0, 0.0}})
        cairo_pattern_add_color_stop_rgba(fade, at, 0, 0, 0, alpha);
    cairo_mask(cr, fade);
    cairo_pattern_destroy(fade);
}

// Particles without an icon, in a square of 64.
const Part Particles[] = {
    {"dot", 64, 64,
     [](cairo_t* cr, auto&) {
         // The light has faded to nothing at the radius of 32, so the paint over the whole square
         // leaves its corners empty.
         SetRadial(cr, 32, 32, 32,
                   {{0, WhiteInk}, {0.25, WhiteInk, 0.8}, {0.6, WhiteInk, 0.2}, {1, WhiteInk, 0}});
         cairo_paint(cr);
     }},
    {"spark", 64, 64,
     [](cairo_t* cr, auto&) {
         SetRadial(cr, 32, 32, 20, {{0, WhiteInk, 0.6}, {1, WhiteInk, 0}});
         cairo_paint(cr);
         SetInk(cr, WhiteInk);
         SparkPath(cr, 32, 32, 17);
         cairo_fill(cr);
     }},
    {"smoke", 64, 64,
     [](cairo_t* cr, auto&) {
         // The fixed seed gives the same smoke at every run. The order of the calls below matters
         // too: x, y, then size.
         ArtRandom random(11);
         for (int i = 0; i < 9; ++i) {
             // Centres lie from 20 to 44 and radii from 10 to 19, so a puff stays between 1 and 63
             // and is not cut off by the square.
             const double x = 20 + random.Next() * 24, y = 20 + random.Next() * 24,
                          size = 10 + random.Next() * 9;
             SetRadial(cr, x, y, size, {{0, WhiteInk, 0.28}, {1, WhiteInk, 0}});
             cairo_paint(cr);
         }
     }},
    {"ring", 64, 64,
     [](cairo_t* cr, auto&) {
         // Inside the first stop its transparent colour goes on, which makes the hole: nothing up
         // to 19.2 units, full white at about 26, nothing again at 32.
         SetRadial(cr, 32, 32, 32,
                   {{0.6, WhiteInk, 0}, {0.82, WhiteInk}, {0.9, WhiteInk, 0.7}, {1, WhiteInk, 0}});
         cairo_paint(cr);
     }},
    {"streak", 64, 16,
     [](cairo_t* cr, auto&) {
         // Squeezes a round glow into the flat picture: the centre at 32 lands on 8 and the radius
         // of 32 becomes 8, just the height of 16.
         cairo_scale(cr, 1, 0.25);
         SetRadial(cr, 32, 32, 32, {{0, WhiteInk}, {0.4, WhiteInk, 0.5}, {1, WhiteInk, 0}});
         cairo_paint(cr);
     }},
    {"shard", 64, 64,
     [](cairo_t* cr, auto&) {
         VectorPath("M8 6L56 18L44 58L20 44Z").AppendTo(cr);
         // The shading runs from the first corner of the shard to the third.
         SetLinear(cr, 8, 6, 44, 58, {{0, WhiteInk}, {1, {0xB8BCCB}}});
         cairo_fill(cr);
     }},
};

// A picture for a tile with a band of writing below. Those of decks are higher than their tile, which shows
// them from the given line on.
Asset tilePicture(const Studio& studio, const std::string& name, const nlohmann::json& tile) {
    // A tile is an array; a third entry marks a deck and is the line from which its tile shows the
    // picture. If an entry is missing or has the wrong type, the JSON exception ends up in the
    // handler of PartBundles.
    const bool isDeck = tile.size() > 2;
    const double width = 452, height = isDeck ? 450 : 292, top = isDeck ? tile[2].get<double>() : 0,
                 figure = isDeck ? 194 : 154;
    const PictureSubject subject{name, tile.at(0), tile.at(1)};
    // The figure starts 14 units below the visible top, and both limits are shares of the full
    // height. A deck shown from 100 on gives 114 / 450 and 308 / 450, about 0.25 and 0.68.
    const Framing framing{(top + 14) / height, (top + 14 + figure) / height, 0.7};
    // The whole entry goes into the inputs, so that a change to any of its values changes them.
    return PictureAsset(name + ".png", studio.StyleStamp + tile.dump(), width, height, 1.5,
                        [=, style = studio.Style](cairo_t* cr) {
                            PaintPicture(cr, *style, subject, width, height, framing);
                        });
}

// Around pictures with a shadow there is room for it.
constexpr double shadowMargin = 8;

// Strokes the path that the caller has left on the context, and uses it up.
void paintEdge(cairo_t* cr, Ink ink, double thickness, double alpha = 1) {
    SetInk(cr, ink, alpha);
    cairo_set_line_width(cr, thickness);
    cairo_stroke(cr);
}

// Callers first move the origin by shadowMargin; otherwise the soft edge above and at the left
// would fall outside the picture.
void paintShadow(cairo_t* cr, const Area& of) {
    const double margin = shadowMargin;
    PaintSoft(cr, {of.X - margin, of.Y - margin, of.Width + 2 * margin, of.Height + 2 * margin}, 3, BlackInk,
              0.5, [&](cairo_t* target) {
                  // The shape hangs 4 units lower than its object, so of the margin of 8 there are
                  // 12 units left above it and 4 below for the blur.
                  Hollow(target, {of.X, of.Y + 4, of.Width, of.Height}, 9);
                  cairo_fill(target);
              });
}

// A figure's picture over a plate of this height for its name, in a frame.
void paintPlated(cairo_t* cr, const ArtStyle& style, const PictureSubject& subject, const Area& place,
                 double plate, Ink edge, double shade = 0) {
    const AlignmentStyle& look = style.Alignment(subject.Alignment);
    {
        const Saved clipped(cr);
        Hollow(cr, place, 9);
        cairo_clip(cr);
        {
            const Saved moved(cr);
            // PaintPicture gets a size but no position, so the origin moves to the place. The
            // inner Saved takes this back before the plate, which is given in the outer units.
            cairo_translate(cr, place.X, place.Y);
            // The picture goes on 8 units behind the plate, so that no gap can show between them.
            // In a pile, 261 high with a plate of 70, the picture is 199 high and the plate starts
            // at 191.
            PaintPicture(cr, style, subject, place.Width, place.Height - plate + 8, {0.08, 0.93, 0.7});
        }
        PaintNamePlate(cr, look, {place.X, place.Y + place.Height - plate, place.Width, plate}, look.Light);
        // Darkens picture and plate alike; the frame comes later and keeps its full colour. A
        // shade of 0 changes nothing.
        SetInk(cr, BlackInk, shade);
        cairo_paint(cr);
    }
    // Moved in by half the line's width, so that the frame of 2 stays within the place.
    Hollow(cr, {place.X + 1, place.Y + 1, place.Width - 2, place.Height - 2}, 9);
    paintEdge(cr, edge, 2);
}

// A deck in the lists of decks: a pile of cards, the top one with the deck's picture.
void paintPile(cairo_t* cr, const ArtStyle& style, const PictureSubject& subject) {
    // With the margin for the shadow on both sides this makes 304 by 288, the size that
    // PartBundles gives to piles.
    constexpr double width = 288, height = 272, top = 11;
    const AlignmentStyle& look = style.Alignment(subject.Alignment);
    cairo_translate(cr, shadowMargin, shadowMargin);
    paintShadow(cr, {0, top, width, height - top});
    // From back to front: the card at 10 is narrower and starts at y = 1, the one at 5 at y = 6,
    // the top one at 11. A height of 60 is enough, because the top card covers the rest.
    for (const double below : {10.0, 5.0}) {
        Hollow(cr, {below, top - below, width - 2 * below, 60}, 9);
        SetInk(cr, look.Deep);
        cairo_fill_preserve(cr);
        paintEdge(cr, look.Base, 1.4, 0.8);
    }
    paintPlated(cr, style, subject, {0, top, width, height - top}, 70, look.Base);
}

// How the tile of a tournament tells at a glance whether it runs, is to come or has ended.
struct TournamentLook {
    const char* Name;
    const char* Alignment;
    // Chooses the light colour of the alignment for the frame instead of the base one.
    bool IsBright;
    // Alpha of the black laid over picture and plate, from 0 to 1.
    double Shade;
};
constexpr TournamentLook tournamentLooks[] = {
    {"running", "good", true, 0}, {"coming", "sage", false, 0}, {"ended", "neutral", false, 0.26}};

// The painter keeps a reference to `look`, so it has to be an entry of the table above; the figure
// is copied. The first figure gives tournament_running_0.png and its two companions.
Asset tournamentTile(const Studio& studio, std::size_t number, const std::string& figure,
                     const TournamentLook& look) {
    constexpr double width = 288, height = 270;
    return PictureAsset(fmt::format("tournament_{}_{}.png", look.Name, number), studio.StyleStamp + figure,
                        width + 2 * shadowMargin, height + 2 * shadowMargin, 1.5,
                        [&look, figure, style = studio.Style](cairo_t* cr) {
                            const AlignmentStyle& colours = style->Alignment(look.Alignment);
                            cairo_translate(cr, shadowMargin, shadowMargin);
                            paintShadow(cr, {0, 0, width, height});
                            paintPlated(cr, *style, {figure, look.Alignment, figure}, {0, 0, width, height},
                                        84, look.IsBright ? colours.Light : colours.Base, look.Shade);
                        });
}

} // namespace

std::vector<BundlePlan> PartBundles(const Studio& studio, std::string_view text) {
    const auto style = studio.Style;
    BundlePlan icons{"icons", {}}, signs{"signs", {}}, particles{"particles", {}}, banners{"banners", {}},
        tiles{"tiles", {}};
    // Assets and icons have separate names, because a particle may be called something else than
    // the icon it shows. The inner function copies what it needs, since it outlives this call.
    const auto whiteIcon = [&](const std::string& asset, const std::string& icon, double size) {
        return PictureAsset(asset + ".png", studio.StyleStamp + icon, size, size, 1, [=](cairo_t* cr) {
            PaintIcon(cr, style->IconNamed(icon), 0, 0, size, WhiteInk);
        });
    };
    try {
        const nlohmann::json parts = nlohmann::json::parse(text);
        for (const std::string icon : parts.at("icons")) icons.Assets.push_back(whiteIcon(icon, icon, 128));
        for (const auto& [sheet, list] : parts.at("signs").items()) {
            for (std::size_t i = 0; i < list.size(); ++i) {
                // The position in the list is part of the name: the first sign of a sheet "text"
                // is text/text_0.png. Inserting a sign renames all that follow it.
                const std::string sign = list[i], name = fmt::format("{0}/{0}_{1}.png", sheet, i);
                const bool divider = sign == "or";
                signs.Assets.push_back(
                    PictureAsset(name, studio.StyleStamp + sign, divider ? 416 : 48, 48, 2, [=](cairo_t* cr) {
                        divider ? paintDivider(cr) : paintSign(cr, *style, sign);
                    }));
            }
        }
        // These names share a bundle with the table Particles, added further down, so a key such
        // as "dot" would give two assets of one name.
        for (const auto& [name, icon] : parts.at("particles").items())
            particles.Assets.push_back(whiteIcon(name, icon.get<std::string>(), 64));
        for (const auto& [name, tile] : parts.at("tiles").items())
            tiles.Assets.push_back(tilePicture(studio, name, tile));
        // Piles go into the same bundle as the tiles, so their names have to differ from those of
        // the tiles.
        for (const auto& [name, tile] : parts.at("piles").items()) {
            const PictureSubject subject{name, tile.at(0), tile.at(1)};
            tiles.Assets.push_back(PictureAsset(name + ".png", studio.StyleStamp + tile.dump(), 304, 288, 1.5,
                                                [=](cairo_t* cr) { paintPile(cr, *style, subject); }));
        }
        // Counts figures, not pictures: two figures give six pictures, numbered 0 and 1 for each
        // look. The number follows the order of the list.
        std::size_t number = 0;
        for (const std::string figure : parts.at("tournaments")) {
            for (const TournamentLook& look : tournamentLooks)
                tiles.Assets.push_back(tournamentTile(studio, number, figure, look));
            ++number;
        }
    } catch (const nlohmann::json::exception& error) {
        // Broken JSON, a missing list and a value of the wrong type all arrive here, and no bundle
        // is returned.
        throw zub::FormatError(std::string("The list of small pictures cannot be read: ") + error.what());
    }
    for (const Part& part : Particles) {
        particles.Assets.push_back(PictureAsset(std::string(part.Name) + ".png", studio.StyleStamp,
                                                part.Width, part.Height, 1,
                                                [&part, style](cairo_t* cr) { part.Paint(cr, *style); }));
    }
    for (const Banner& banner : Banners) {
        // The size repeats the constants in paintBanner; at a scale of 1.5 it makes 1920 by 300
        // pixels.
        banners.Assets.push_back(
            PictureAsset(std::string(banner.Name) + ".png", studio.StyleStamp, 1280, 200, 1.5,
                         [&banner, style](cairo_t* cr) { paintBanner(cr, *style, banner); }));
    }
    return {std::move(icons),   std::move(signs), std::move(particles),
            std::move(banners), std::move(tiles), partBundle(studio)};
}

} // namespace art_build

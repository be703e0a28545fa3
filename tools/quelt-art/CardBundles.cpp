#include "Catalogue.h"
#include "Pictures.h"

#include "CardPicture.h"

#include <cairo.h>
#include <fmt/format.h>

namespace art_build {

namespace {

// Cards are drawn for screens twice as wide as the design.
constexpr double FaceScale = 2;

std::string inputsOf(const Studio& studio, const FaceRecord& card) {
    const auto number = [](const std::optional<int>& value) { return value ? std::to_string(*value) : "-"; };
    const std::string parts[] = {studio.StyleStamp,
                                 card.Id,
                                 card.Name,
                                 card.Alignment,
                                 card.Subtype,
                                 card.Type,
                                 std::to_string(card.Cost),
                                 number(card.Offense),
                                 number(card.Defense),
                                 card.Words.Rules,
                                 card.Words.Recall,
                                 card.Rarity,
                                 card.Expansion,
                                 card.Figure,
                                 card.Number,
                                 card.Fast ? "fast" : ""};
    return fmt::format("{}", fmt::join(parts, "|"));
}

// Lower case, and "_" for everything that may not stand in the name of a bundle. Only foils keep a hyphen.
std::string bundleNameOf(const std::string& id, std::string_view kept = {}) {
    std::string name;
    for (char c : id) {
        if (c >= 'A' && c <= 'Z') c = static_cast<char>(c - 'A' + 'a');
        const bool stays =
            (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || kept.find(c) != std::string_view::npos;
        name += stays ? c : '_';
    }
    return name;
}

// What a foil card shows and the plain one does not: it lies over the plain face and leaves the writing free.
Bytes makeFoil(const ArtStyle& style, FaceRecord card, bool large) {
    const double scale = FaceScale, width = large ? FaceWidth : SmallWidth,
                 height = large ? FaceHeight : SmallHeight;
    const auto paint = [large](cairo_t* cr, const ArtStyle& style, const FaceRecord& card) {
        large ? void(PaintFace(cr, style, card)) : PaintSmallFace(cr, style, card);
    };
    Canvas plain(width, height, scale), foil(width, height, scale);
    card.Foil = false;
    paint(plain.Context(), style, card);
    card.Foil = true;
    paint(foil.Context(), style, card);

    cairo_surface_flush(plain.Surface());
    cairo_surface_flush(foil.Surface());
    const int stride = cairo_image_surface_get_stride(foil.Surface()) / 4;
    const auto* from = reinterpret_cast<const std::uint32_t*>(cairo_image_surface_get_data(plain.Surface()));
    auto* to = reinterpret_cast<std::uint32_t*>(cairo_image_surface_get_data(foil.Surface()));
    for (int i = 0; i < stride * foil.Height(); ++i) {
        if (to[i] == from[i]) to[i] = 0;
    }
    cairo_surface_mark_dirty(foil.Surface());
    return foil.EncodePng();
}

BundlePlan foilBundle(const Studio& studio, const FaceRecord& card, bool large) {
    const std::string inputs = inputsOf(studio, card) + (large ? "|foil" : "|small foil");
    const std::string material = R"({"shader": "Foil", "overlay": "foil"})";
    return {HostedName(large ? "foils2" : "foilssmall", bundleNameOf(card.Id, "-")),
            {{"foil.png", inputs, [=, style = studio.Style] { return makeFoil(*style, card, large); }},
             {"foil.mat", material, [=] { return Bytes(material.begin(), material.end()); }}}};
}

// What cards that lie turned on the table show: the body turns, the plate with the name stays upright. And
// the picture alone, for cards of which only a strip is seen.
BundlePlan turnedCards(const Studio& studio, const std::vector<FaceRecord>& cards) {
    // Pictures need less detail than letters, and there are many of them.
    constexpr double plate = 34, bodyScale = 1.5;
    BundlePlan bundle{"cardsturned", {}};
    const auto style = studio.Style;
    for (const FaceRecord& card : cards) {
        const std::string inputs = inputsOf(studio, card);
        FaceRecord foil = card;
        foil.Foil = true;
        const auto addBody = [&](const std::string& name, const FaceRecord& record, Turn turn) {
            bundle.Assets.push_back(
                PictureAsset(card.Id + name, inputs + name, SmallWidth, SmallHeight, bodyScale,
                             [=](cairo_t* cr) { PaintSmallBody(cr, *style, record, turn); }));
        };
        addBody("_expended.png", card, Turn::Expended);
        addBody("_flipped.png", card, Turn::Flipped);
        if (!card.Token) {
            addBody("_expended_foil.png", foil, Turn::Expended);
            addBody("_flipped_foil.png", foil, Turn::Flipped);
        }
        bundle.Assets.push_back(PictureAsset(card.Id + "_strip.png", inputs, 110, 129, bodyScale,
                                             [=](cairo_t* cr) { PaintCardArt(cr, *style, card, 110, 129); }));
        FaceRecord nameOnly = card;
        nameOnly.Token = true;
        nameOnly.Offense = nameOnly.Defense = std::nullopt;
        const auto addName = [&](const std::string& name, double width) {
            bundle.Assets.push_back(
                PictureAsset(card.Id + name, inputs, width, plate, FaceScale, [=](cairo_t* cr) {
                    cairo_translate(cr, 0, plate - SmallHeight);
                    PaintSmallWriting(cr, *style, nameOnly, width, SmallHeight);
                }));
        };
        addName("_name.png", SmallWidth);
        addName("_widename.png", SmallHeight);
    }
    return bundle;
}

} // namespace

Asset PictureAsset(std::string name, std::string inputs, double width, double height, double scale,
                   Drawing draw) {
    inputs += fmt::format("|{}x{}x{}", width, height, scale);
    return {std::move(name), std::move(inputs), [=, draw = std::move(draw)] {
                const Canvas canvas(width, height, scale);
                draw(canvas.Context());
                return canvas.EncodePng();
            }};
}

std::vector<BundlePlan> CardBundles(const Studio& studio, const std::vector<FaceRecord>& cards) {
    BundlePlan faces{"cardsfaces", {}}, small{"cardfaces256", {}}, cropped{"cardsfacescropped", {}};
    std::vector<BundlePlan> others;
    const auto style = studio.Style;
    for (const FaceRecord& card : cards) {
        const std::string inputs = inputsOf(studio, card), file = card.Id + ".png";
        faces.Assets.push_back(PictureAsset(file, inputs, FaceWidth, FaceHeight, FaceScale, [=](cairo_t* cr) {
            if (PaintFace(cr, *style, card) == 0)
                throw std::runtime_error("the rules text is too long for the card");
        }));
        small.Assets.push_back(PictureAsset(file, inputs, SmallWidth, SmallHeight, FaceScale,
                                            [=](cairo_t* cr) { PaintSmallFace(cr, *style, card); }));
        cropped.Assets.push_back(PictureAsset(
            file, inputs, 342, 236, 1, [=](cairo_t* cr) { PaintCardArt(cr, *style, card, 342, 236); }));
        others.push_back({"ChoiceCards/blank_" + bundleNameOf(card.Id),
                          {PictureAsset("texture.png", inputs, FaceWidth, FaceHeight, 1,
                                        [=](cairo_t* cr) { PaintBlankFace(cr, *style, card); })}});
        if (card.Token) continue;
        others.push_back(foilBundle(studio, card, true));
        others.push_back(foilBundle(studio, card, false));
    }
    const Asset back = PictureAsset("card_back.png", studio.StyleStamp, FaceWidth, FaceHeight, FaceScale,
                                    [=](cairo_t* cr) { PaintCardBack(cr, *style); });
    faces.Assets.push_back(back);
    small.Assets.push_back(PictureAsset("card_back.png", studio.StyleStamp, SmallWidth, SmallHeight,
                                        FaceScale, [=](cairo_t* cr) {
                                            cairo_scale(cr, SmallWidth / FaceWidth, SmallHeight / FaceHeight);
                                            PaintCardBack(cr, *style);
                                        }));
    // The large bundles take longest, so they come first.
    std::vector<BundlePlan> plans{std::move(faces), std::move(small), std::move(cropped),
                                  turnedCards(studio, cards)};
    std::move(others.begin(), others.end(), std::back_inserter(plans));
    return plans;
}

} // namespace art_build

#include "foundation/Errors.h"
#include "quelt-art/ArtStyle.h"
#include "quelt-art/CardFace.h"
#include "quelt-art/CardRecords.h"

#include <cairo.h>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <nlohmann/json.hpp>

using namespace art_build;

namespace {

std::string textOf(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    EXPECT_TRUE(file) << path;
    return {std::istreambuf_iterator<char>(file), {}};
}
std::string resource(const std::string& name) {
    return textOf(std::string(QUELT_SOURCE_DIR) + "/resources/" + name);
}

const ArtStyle& style() {
    static const ArtStyle style(resource("art/style.json"), textOf(QUELT_ICONS));
    return style;
}

FaceRecord sample(const std::string& id) {
    static const auto cards = ReadCards(textOf(std::string(QUELT_SOURCE_DIR) + "/tests/art/cards.json"));
    return *std::find_if(cards.begin(), cards.end(), [&](const FaceRecord& card) { return card.Id == id; });
}

} // namespace

TEST(Pictures, EveryIconThatRecipesNameExists) {
    std::set<std::string> names = style().IconNames();
    const auto parts = nlohmann::json::parse(resource("art/parts.json"));
    for (const std::string name : parts.at("icons")) names.insert(name);
    for (const std::string name : parts.at("particles")) names.insert(name);
    const auto avatars = nlohmann::json::parse(resource("Avatars.txt")),
               mats = nlohmann::json::parse(resource("Playmats.txt"));
    for (const auto& avatar : avatars.at("avatars")) names.insert(avatar.at("Figure").get<std::string>());
    for (const auto& mat : mats.at("playmats")) names.insert(mat.at("Emblem").get<std::string>());
    for (const std::string& name : names) EXPECT_TRUE(style().Icons().Has(name)) << name;
}

TEST(Pictures, TheFigureFollowsFromTheCardsWords) {
    const struct {
        const char *Id, *Alignment, *Subtype, *Name;
        std::vector<std::string> Expected;
    } cases[] = {
        {"wolf_token", "wild", "bear", "Bear", {"wolf-head"}}, // chosen by hand
        {"x",
         "good",
         "human angel",
         "Wolf",
         {"angel-wings", "angel-outfit", "winged-sword"}},      // last word of the subtype
        {"x", "good", "nobody", "The Gargoyles", {"gargoyle"}}, // then the name, plurals too
        {"x", "nowhere", "", "Zzz", style().Alignment("neutral").Fallback},
    };
    for (const auto& c : cases) {
        const std::string& figure = style().FigureFor(c.Id, c.Alignment, c.Subtype, c.Name);
        EXPECT_NE(std::find(c.Expected.begin(), c.Expected.end(), figure), c.Expected.end())
            << c.Name << ": " << figure;
    }
}

TEST(Pictures, AFaceLooksTheSameEveryTime) {
    const auto paint = [](const FaceRecord& card) {
        const Canvas canvas(FaceWidth, FaceHeight);
        PaintFace(canvas.Context(), style(), card);
        return canvas.EncodePng();
    };
    FaceRecord card = sample("old_mossback");
    const auto first = paint(card);
    EXPECT_EQ(paint(card), first);
    card.Foil = true;
    EXPECT_NE(paint(card), first);
}

TEST(Pictures, ExtremeTextsFitOnTheirFace) {
    const auto lettersOf = [](FaceRecord card, const std::string& rules, const std::string& recall) {
        card.Words = {rules, recall};
        const Canvas canvas(FaceWidth, FaceHeight);
        return PaintFace(canvas.Context(), style(), card);
    };
    const FaceRecord champion = sample("harbour_watch_captain");
    std::string sentences;
    for (int i = 0; i < 12; ++i)
        sentences += "When this attacks, give another champion +2 {offense} and +2 {defense}. ";

    EXPECT_EQ(lettersOf(champion, "Draw a card.", ""), 23);
    EXPECT_GE(lettersOf(champion, sentences.substr(0, 220), "{1} {good} : Return this card to your hand."),
              14);
    EXPECT_GE(lettersOf(champion, sentences, sentences.substr(0, 150)), 7);
    // A word wider than the card makes the letters smaller.
    EXPECT_LT(lettersOf(champion, std::string(50, 'w'), ""), 12);
    // Unfinished tags and unknown tokens are only text.
    EXPECT_GT(lettersOf(champion, "<b>Open <zzz> {nothing} <or><or> 2 < 3 <", "{"), 12);
    EXPECT_EQ(lettersOf(champion, "", ""), 23);
}

TEST(Pictures, SignsStandInTheMiddleOfTheirPictures) {
    const Canvas canvas(44, 44);
    PaintMedal(canvas.Context(), style(), "wild");
    cairo_surface_flush(canvas.Surface());
    const auto* pixels =
        reinterpret_cast<const std::uint32_t*>(cairo_image_surface_get_data(canvas.Surface()));
    const auto alphaAt = [&](int x, int y) { return pixels[y * canvas.Width() + x] >> 24; };
    EXPECT_EQ(alphaAt(22, 22), 255u);
    for (const int edge : {0, 43}) EXPECT_EQ(alphaAt(edge, 22) + alphaAt(22, edge), 0u) << edge;
}

TEST(Pictures, LongNamesStayInsideTheSmallCard) {
    FaceRecord card = sample("lift_the_lamps");
    const auto edgeOf = [&card] {
        const Canvas canvas(SmallWidth + 40, SmallHeight);
        cairo_translate(canvas.Context(), 20, 0);
        PaintSmallFace(canvas.Context(), style(), card);
        // The strips beside the card must stay empty.
        cairo_surface_flush(canvas.Surface());
        const auto* pixels =
            reinterpret_cast<const std::uint32_t*>(cairo_image_surface_get_data(canvas.Surface()));
        std::uint32_t touched = 0;
        for (int y = 0; y < canvas.Height(); ++y) {
            for (int x = 0; x < 18; ++x) touched |= pixels[y * canvas.Width() + x];
        }
        return touched;
    };
    for (const char* name :
         {"Incomprehensibilitiesofthedeep", "The Very Long Name Of A Card That Never Ends At All", "I"}) {
        card.Name = name;
        EXPECT_EQ(edgeOf(), 0u) << name;
    }
}

TEST(Pictures, PathsReadAsTheIconFilesWriteThem) {
    const Canvas canvas(20, 20);
    const struct {
        const char* Path;
        double Right, Bottom;
    } cases[] = {
        {"M1 2h3v4H1z", 4, 6},
        {"m1,2 3-1 .5.5z", 4.5, 2},
        {"M0 0a5 5 0 0110 0", 10, 0}, // flags without blanks; half a circle above the line
        {"M0 0q5 10 10 0t5 0", 15, 5},
    };
    for (const auto& c : cases) {
        cairo_new_path(canvas.Context());
        VectorPath(c.Path).AppendTo(canvas.Context());
        double left, top, right, bottom;
        cairo_path_extents(canvas.Context(), &left, &top, &right, &bottom);
        EXPECT_NEAR(right, c.Right, 0.1) << c.Path;
        EXPECT_NEAR(bottom, c.Bottom, 0.1) << c.Path;
    }
    for (const char* bad : {"M1", "1 2", "M1 2 L", "M0 0 X1", "M0 0z5", "M0 0a5 5 0 2 1 1 1"})
        EXPECT_THROW(VectorPath{bad}, zub::FormatError) << bad;
}

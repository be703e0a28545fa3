#include "Pictures.h"

#include "platform/art/CardPicture.h"
#include "platform/art/Ornaments.h"

#include <cairo.h>
#include <regex>
#include <set>

namespace art_build {

using namespace platform::art;

namespace {

constexpr double FigureSize = 512;

// A sun or moon with a little shade on one side; landscapes give it its colour.
void paintDisc(cairo_t* cr) {
    SetRadial(cr, 218, 205, 330, {{0, WhiteInk}, {0.6, {0xF8F8F4}}, {1, {0xD8D4C8}}});
    Circle(cr, 256, 256, 255);
    cairo_fill(cr);
}

BundlePlan figures(const Studio& studio, const std::string& bundle, const std::string& scenes) {
    const std::regex name(bundle + "/([a-z0-9-]+)");
    std::set<std::string> icons;
    for (std::sregex_iterator found(scenes.begin(), scenes.end(), name), end; found != end; ++found)
        icons.insert((*found)[1]);
    BundlePlan plan{bundle, {}};
    for (const std::string& icon : icons)
        plan.Assets.push_back(PictureAsset(icon + ".png", studio.StyleStamp + icon, FigureSize, FigureSize, 1,
                                           [icon, style = studio.Style](cairo_t* cr) {
                                               if (icon == "disc") return paintDisc(cr);
                                               PaintIcon(cr, style->IconNamed(icon), 0, 0, FigureSize,
                                                         WhiteInk);
                                           }));
    return plan;
}

} // namespace

std::vector<BundlePlan> SceneryBundles(const Studio& studio, const std::string& scenes) {
    return {figures(studio, "scenery", scenes), figures(studio, "campaigncutscene", scenes)};
}

} // namespace art_build

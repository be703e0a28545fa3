#pragma once

#include "ArtStyle.h"
#include "BundleBuilder.h"
#include "CardFace.h"

namespace art_build {

// What all pictures are painted from.
struct Studio {
    std::shared_ptr<const ArtStyle> Style;
    // The texts behind the style: a part of every picture's inputs.
    std::string StyleStamp;
};

// A picture of this size in units, with `scale` pixels for each.
Asset PictureAsset(std::string name, std::string inputs, double width, double height, double scale,
                   Drawing draw);

// Faces, small faces, picture strips, faces without writing, and the rainbow that foil cards lay over theirs.
std::vector<BundlePlan> CardBundles(const Studio& studio, const std::vector<FaceRecord>& cards);
// Portraits, playmats and the halves of the table, from the catalogues of the game.
std::vector<BundlePlan> CosmeticBundles(const Studio& studio, std::string_view avatars,
                                        std::string_view playmats);
// The title's layers and the ground of all other screens.
BundlePlan BackgroundBundle(const Studio& studio);
// Icons, signs inside texts, coins and badges, particles, banners: everything that `parts` names.
std::vector<BundlePlan> PartBundles(const Studio& studio, std::string_view parts);
// The figures of landscapes, white: every icon that the texts of scenes and templates name as "scenery/..."
// or "campaigncutscene/...". Also chests, and what flies out of them.
std::vector<BundlePlan> SceneryBundles(const Studio& studio, const std::string& scenes);
// What stands around a game on the board, and the parts of card faces that the game puts together itself.
std::vector<BundlePlan> BoardBundles(const Studio& studio);

} // namespace art_build

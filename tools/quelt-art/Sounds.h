#pragma once

#include "BundleBuilder.h"
#include "CardFace.h"

#include <filesystem>
#include <string_view>
#include <vector>

namespace art_build {

// The sounds of screens and board, and one for every card: a few notes in the voice of its alignment, always
// the same for the same card.
std::vector<BundlePlan> SoundBundles(std::string_view recipes, const std::vector<FaceRecord>& cards);

// The play lists, made from the scores in a folder.
std::vector<BundlePlan> MusicBundles(std::string_view playLists, const std::filesystem::path& scores);

} // namespace art_build

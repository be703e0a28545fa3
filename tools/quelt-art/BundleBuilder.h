#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

namespace art_build {

using Bytes = std::vector<std::uint8_t>;

// One file of a bundle and how to make it.
struct Asset {
    // With its extension, which tells what it is.
    std::string Name;
    // Everything that decides how the asset comes out, apart from the program itself: an asset whose inputs
    // are those of the last run is kept.
    std::string Inputs;
    std::function<Bytes()> Make;
};

struct BundlePlan {
    // Path below the bundle folder, without extension.
    std::string Name;
    std::vector<Asset> Assets;
};

struct BuildResult {
    int Made = 0;
    int Kept = 0;
    // One line for each asset that could not be made.
    std::vector<std::string> Failures;
};

// Makes all bundles with all processors. `programStamp` stands for the program: when it changes, everything
// is made anew. A bundle in which nothing changed is not touched; one with a failed asset is not written.
BuildResult BuildBundles(const std::vector<BundlePlan>& plans, const std::filesystem::path& folder,
                         const std::string& programStamp);

// 64 bits as 16 hexadecimal digits.
std::string StampOf(std::string_view text);

} // namespace art_build

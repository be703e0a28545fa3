/*
 * Lists the asset bundles of the hosted collections in a catalog.json beside them. WriteCatalogues
 * walks the collection folders, has catalogueOf read the bundles in each and compares the
 * resulting text with the file on disk. The bundles must be complete before it runs, since hash
 * and checksum come from their bytes. HostedName builds the relative path to a bundle in the same
 * folder layout.
 */
#include "Catalogue.h"

#include "BundleBuilder.h"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <nlohmann/json.hpp>
#include <zlib.h>

namespace art_build {

namespace {

constexpr const char* HostFolder = "hosted";
constexpr const char* PlatformFolder = "bundles-standalone";

std::string contentsOf(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

std::string catalogueOf(const std::filesystem::path& folder) {
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() == ".assetbundle") files.push_back(entry.path());
    }
    // A directory is listed in no fixed order. Sorting gives the same text for the same bundles,
    // which the comparison in WriteCatalogues relies on.
    std::sort(files.begin(), files.end());
    nlohmann::ordered_json catalogue{{"manifest", nlohmann::ordered_json::array()}};
    for (const auto& file : files) {
        const std::string bytes = contentsOf(file);
        const uLong crc =
            crc32(0, reinterpret_cast<const Bytef*>(bytes.data()), static_cast<uInt>(bytes.size()));
        catalogue["manifest"].push_back({{"name", file.stem().string()},
                                         {"filename", file.filename().string()},
                                         {"hash", StampOf(bytes) + StampOf("second half" + bytes)},
                                         {"crc", crc}});
    }
    return catalogue.dump(1);
}

} // namespace

std::string HostedName(const std::string& collection, const std::string& bundle) {
    return (std::filesystem::path(HostFolder) / collection / PlatformFolder / bundle).string();
}

void WriteCatalogues(const std::filesystem::path& bundles) {
    if (!std::filesystem::exists(bundles / HostFolder)) return;
    for (const auto& collection : std::filesystem::directory_iterator(bundles / HostFolder)) {
        const std::filesystem::path folder = collection.path() / PlatformFolder;
        const std::string text = catalogueOf(folder);
        // A missing catalogue reads as an empty string, which differs from any JSON text, so it
        // gets written. An unchanged one is left alone and keeps its file time.
        if (text != contentsOf(folder / "catalog.json"))
            std::ofstream(folder / "catalog.json", std::ios::binary) << text;
    }
}

} // namespace art_build

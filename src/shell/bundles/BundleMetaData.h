#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace platform {
struct BuildKind;
}

namespace quelt {

// One line of the older list of bundles. What the list does not say is empty.
struct BundleMetaDataItem {
    std::string Name;
    // The version: 32 hexadecimal digits.
    std::string Hash;
    std::string Filename;
    std::string Url;
    std::string Description;

    static std::string GetPlatformName(const platform::BuildKind& platform);
    // "cards-desktop-v0123.assetbundle"
    std::string GetFilename(const platform::BuildKind& platform) const;
};

// The list of bundles in the text resource "AssetBundles":
//
//     <AssetBundles><Bundle name="cards" hash="..." filename="..." url="..."
//     description="..."/></AssetBundles>
class BundleMetaData {
public:
    // Without the resource the list is empty.
    static const BundleMetaData& Instance();
    // Throws a FormatError when the text is no XML.
    static BundleMetaData Parse(std::string_view xml);
    // As elements instead of attributes.
    std::string Serialize() const;

    std::vector<BundleMetaDataItem> Items;
};

} // namespace quelt

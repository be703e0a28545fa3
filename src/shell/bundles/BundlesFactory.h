#pragma once

#include "shell/bundles/AssetBundleCache.h"

#include <chrono>

namespace quelt {

class NetworkCatalogLoader;

// Makes the caches from which the game takes its art and sound. The downloadable collections come from the
// asset host, and from the folder of the game's own bundles when no host is configured.
class BundlesFactory {
public:
    using NameFilter = std::function<std::string(const std::string& name)>;

    // How long a kept catalogue counts as fresh. In the development environment never.
    static std::chrono::seconds ExpireTime();

    // The bundles that are installed with the game; dropped when the owner's object is destroyed.
    static BundleCachePtr CreateStreamingAssetsCache(platform::Component& owner);
    // The play lists by name. Whoever makes this cache or the next disposes it.
    static BundleCachePtr CreateMusicCache();
    // The foils by card name, for full-size or for small cards.
    static BundleCachePtr CreateFoilCache(bool isBig);
    // The narrators' voices; dropped when the owner's object is destroyed.
    static BundleCachePtr CreateNarratorCache(platform::Component& owner);

    // Loads the bundles of one collection, which it knows by filtered names.
    static BundleLoaderPtr CreateFilteredLoader(const std::string& relativeUrl, std::string namePrefix,
                                                std::string namePostfix);
    static BundleLoaderPtr CreateFilteredLoader(const std::string& relativeUrl, NameFilter nameFilter);
    static BundleLoaderPtr CreateFilteredLoader(std::shared_ptr<NetworkCatalogLoader> loader,
                                                std::string namePrefix, std::string namePostfix);
    static BundleLoaderPtr CreateFilteredLoader(std::shared_ptr<NetworkCatalogLoader> loader,
                                                NameFilter nameFilter);

    // Small letters, digits and dots; "_" for everything else.
    static std::string Slugify(std::string_view s);
};

} // namespace quelt

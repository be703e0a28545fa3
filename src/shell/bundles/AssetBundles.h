#pragma once

#include "shell/bundles/AssetBundleCache.h"
#include "shell/bundles/NetworkCatalogLoader.h"

namespace quelt {

// Puts caches and loaders together.
class AssetBundles {
public:
    // Over the bundles that are installed with the game: files "<name>.assetbundle".
    static BundleCachePtr CreateStreamingAssetsCache();
    static BundleLoaderPtr CreateStreamingAssetsLoader();

    // The folder of this build's bundles on an asset host.
    static std::string GetPlatformFolder();
    static std::shared_ptr<NetworkCatalogLoader> CreateNetworkCatalogLoader(const std::string& baseUrl,
                                                                            std::chrono::seconds expireTime);
    static BundleCachePtr CreateNetworkCache(const std::string& baseUrl, std::chrono::seconds expireTime,
                                             int retryCount);
    static BundleLoaderPtr Delay(BundleLoaderPtr inner, float delaySecs);
};

} // namespace quelt

/*
 * Wires loaders into caches for two sources: files in the installed bundle folder, and an asset
 * host with a catalog for each platform. Each call builds new objects, so two caches made here
 * share neither bundles nor locks. A loader from here can be wrapped in Delay before it is given
 * to a cache.
 */
#include "shell/bundles/AssetBundles.h"

#include "platform/core/Build.h"
#include "platform/core/Folders.h"
#include "shell/bundles/BundleLoaders.h"
#include "shell/bundles/NetworkBundleLoader.h"

namespace quelt {

using platform::Folders;

namespace {

constexpr float retryWait = 5;

} // namespace

BundleCachePtr AssetBundles::CreateStreamingAssetsCache() {
    return std::make_shared<AssetBundleCache>(CreateStreamingAssetsLoader());
}

BundleLoaderPtr AssetBundles::CreateStreamingAssetsLoader() {
    return std::make_shared<FileBundleLoader>([](const std::string& name) {
        // A name that leads out of the folder gives no path, and so no bundle.
        const auto path = Folders::Below(Folders::Bundles(), name + ".assetbundle");
        // An empty string stands for a path that was refused.
        return path ? path->string() : std::string();
    });
}

std::string AssetBundles::GetPlatformFolder() {
    return std::string(platform::ThisBuild.BundleFolder);
}

std::shared_ptr<NetworkCatalogLoader>
AssetBundles::CreateNetworkCatalogLoader(const std::string& baseUrl, std::chrono::seconds expireTime) {
    // The address gets its slashes here: "base" and "folder" become "base/folder/", and the
    // catalog is "base/folder/catalog.json". The last slash is needed because BundleCatalog puts
    // nothing between an address and a file name.
    const std::string folder = baseUrl + "/" + GetPlatformFolder() + "/";
    return std::make_shared<NetworkCatalogLoader>(folder + "catalog.json", folder, expireTime);
}

BundleCachePtr AssetBundles::CreateNetworkCache(const std::string& baseUrl, std::chrono::seconds expireTime,
                                                int retryCount) {
    return std::make_shared<AssetBundleCache>(std::make_shared<NetworkBundleLoader>(
        CreateNetworkCatalogLoader(baseUrl, expireTime), retryCount, retryWait));
}

BundleLoaderPtr AssetBundles::Delay(BundleLoaderPtr inner, float delaySecs) {
    // The wrapper takes over the inner loader and is itself a BundleLoaderPtr, so it fits wherever
    // one is expected.
    return std::make_shared<DelayBundleLoader>(std::move(inner), delaySecs);
}

} // namespace quelt

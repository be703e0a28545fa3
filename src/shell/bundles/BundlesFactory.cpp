/*
 * Puts together the chains of loaders and caches for the game's downloadable art and sound. A
 * request passes from the cache to a name filter and then to a loader for one collection, which
 * reads from the network or from a local folder. The shorter overloads of CreateFilteredLoader
 * turn a prefix and postfix into a filter and end in the ones that take a filter. Some caches are
 * tied to an owner here, while the others are left for the caller to dispose.
 */
#include "shell/bundles/BundlesFactory.h"

#include "client/QueltClientConfig.h"
#include "client/Slug.h"
#include "platform/core/Folders.h"
#include "shell/bundles/AssetBundles.h"
#include "shell/bundles/BundleHelper.h"
#include "shell/bundles/BundleLoaders.h"
#include "shell/bundles/NetworkBundleLoader.h"

#include <limits>

namespace quelt {

namespace {

constexpr int endlessly = std::numeric_limits<int>::max();
constexpr float retryWait = 5;

BundlesFactory::NameFilter slugBetween(std::string prefix, std::string postfix) {
    // Prefix and postfix are copied into the filter, which outlives this call. Only the name
    // between them is slugified: with the prefix "music_" and no postfix, "intro" becomes
    // "music_intro".
    return [=](const std::string& name) { return prefix + BundlesFactory::Slugify(name) + postfix; };
}

// A collection as it lies on an asset host, in a folder of the game.
BundleLoaderPtr installedCollection(const std::string& name) {
    // Worked out once, when the loader is made, and copied into the path function.
    const auto folder = platform::Folders::Bundles() / "hosted" / name / AssetBundles::GetPlatformFolder();
    return std::make_shared<FileBundleLoader>([folder](const std::string& bundle) {
        const auto path = platform::Folders::Below(folder, bundle + ".assetbundle");
        // Without a path below the folder the string is empty, which FileBundleLoader treats as a
        // missing file, so the request fails in the ordinary way.
        return path ? path->string() : std::string();
    });
}

BundleCachePtr cacheOver(BundleLoaderPtr loader) {
    return std::make_shared<AssetBundleCache>(std::move(loader));
}

} // namespace

std::chrono::seconds BundlesFactory::ExpireTime() {
    // Either 0 or 3600 seconds, as the hour is converted to the common type.
    return QueltClientConfig::IsDevEnvironment.Value() ? std::chrono::seconds(0) : std::chrono::hours(1);
}

std::string BundlesFactory::Slugify(std::string_view s) {
    return Slug(s, ".");
}

BundleCachePtr BundlesFactory::CreateStreamingAssetsCache(platform::Component& owner) {
    const BundleCachePtr cache = AssetBundles::CreateStreamingAssetsCache();
    Disposer::DisposeOnDestroy(owner, {cache});
    return cache;
}

BundleCachePtr BundlesFactory::CreateMusicCache() {
    return cacheOver(CreateFilteredLoader("music3", "music_", ""));
}

BundleCachePtr BundlesFactory::CreateFoilCache(bool isBig) {
    // Foils have a naming rule of their own instead of a prefix. The two sizes are separate
    // collections, so each needs its own cache.
    return cacheOver(CreateFilteredLoader(isBig ? "foils2" : "foilssmall", &BundleHelper::GetFoilName));
}

BundleCachePtr BundlesFactory::CreateNarratorCache(platform::Component& owner) {
    const BundleCachePtr cache =
        cacheOver(CreateFilteredLoader(BundleHelper::NARRATOR_BUNDLE, "narrator_", ""));
    // The disposer shares ownership, so the cache lives at least until the owner's object goes,
    // even if the caller drops the returned pointer.
    Disposer::DisposeOnDestroy(owner, {cache});
    return cache;
}

BundleLoaderPtr BundlesFactory::CreateFilteredLoader(const std::string& relativeUrl, std::string namePrefix,
                                                     std::string namePostfix) {
    return CreateFilteredLoader(relativeUrl, slugBetween(std::move(namePrefix), std::move(namePostfix)));
}

BundleLoaderPtr BundlesFactory::CreateFilteredLoader(const std::string& relativeUrl, NameFilter nameFilter) {
    const std::string host = BundleHelper::BASE_URL();
    // The choice is made when the loader is created; a host configured later does not change
    // loaders that exist already.
    if (host.empty())
        return std::make_shared<FilterLoader>(installedCollection(relativeUrl), std::move(nameFilter));
    // The two parts are joined without a separator, so the host has to bring the slash.
    return CreateFilteredLoader(AssetBundles::CreateNetworkCatalogLoader(host + relativeUrl, ExpireTime()),
                                std::move(nameFilter));
}

BundleLoaderPtr BundlesFactory::CreateFilteredLoader(std::shared_ptr<NetworkCatalogLoader> loader,
                                                     std::string namePrefix, std::string namePostfix) {
    return CreateFilteredLoader(std::move(loader),
                                slugBetween(std::move(namePrefix), std::move(namePostfix)));
}

BundleLoaderPtr BundlesFactory::CreateFilteredLoader(std::shared_ptr<NetworkCatalogLoader> loader,
                                                     NameFilter nameFilter) {
    // The filter goes outermost, so that the network loader asks for names as the collection knows
    // them.
    return std::make_shared<FilterLoader>(
        std::make_shared<NetworkBundleLoader>(std::move(loader), endlessly, retryWait),
        std::move(nameFilter));
}

} // namespace quelt

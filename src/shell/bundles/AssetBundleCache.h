#pragma once

#include "shell/bundles/Disposer.h"
#include "shell/bundles/IBundleLoader.h"

#include <map>
#include <string_view>

namespace quelt {

// The bundles that a screen uses, loaded one at a time and kept until it is disposed. Screens preload what
// they need before they show themselves, and then take it without waiting:
//
//     StartRoutine(cache->PreloadBundlesAsync(*this, [this] { Show(); }, {}, {"avatars", "playmats"}));
//     ...
//     auto picture = cache->GetBundle("avatars")->LoadAsset<Texture>("gorm");
class AssetBundleCache : public IDisposable, public std::enable_shared_from_this<AssetBundleCache> {
public:
    explicit AssetBundleCache(BundleLoaderPtr loader) : loader_(std::move(loader)) {}

    // What is held already is handed over at once.
    zub::Routine LoadBundleAsync(RoutineHost owner, std::string cacheName, OnBundle onSuccess = {},
                                 OnFailure onFailure = {});
    // In this order; the first failure ends it.
    zub::Routine PreloadBundlesAsync(RoutineHost owner, std::function<void()> onEnd, OnFailure onFailure,
                                     std::vector<std::string> cacheNames);

    bool TryGetBundle(std::string_view cacheName, BundlePtr& bundle) const;
    // Null when it is not held, or still being loaded.
    BundlePtr GetBundle(std::string_view cacheName) const;

    // Keeps this cache from loading anything until it is unlocked.
    zub::Routine LockLoadSemaphore();
    void UnlockLoadSemaphore() { loadSemaphore_ = false; }

    // Drops all bundles. The cache stays usable and loads anew what it is asked for.
    void Dispose() override;

private:
    class LoadLock;

    std::map<std::string, BundlePtr, std::less<>> bundles_;
    BundleLoaderPtr loader_;
    // One load of this cache is in progress.
    bool loadSemaphore_ = false;
};

using BundleCachePtr = std::shared_ptr<AssetBundleCache>;

} // namespace quelt

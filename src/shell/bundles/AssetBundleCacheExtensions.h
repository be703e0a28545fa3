#pragma once

#include "shell/bundles/AssetBundle.h"
#include "shell/bundles/AssetBundleCache.h"

namespace quelt {

// Single assets out of a cache whose bundle may still have to be loaded.
class AssetBundleCacheExtensions {
public:
    template <class Asset>
    static zub::Routine
    LoadAssetAsync(BundleCachePtr cache, RoutineHost owner, std::string bundleName, std::string assetName,
                   std::function<void(std::shared_ptr<Asset>)> onSuccess, OnFailure onFailure) {
        const auto bundle = std::make_shared<BundlePtr>();
        zub::Routine load = cache->LoadBundleAsync(owner, bundleName,
                                                   [bundle](BundlePtr held) { *bundle = std::move(held); });
        co_await load;
        if (!*bundle) {
            CallIfSet(onFailure);
            co_return;
        }
        const auto request = (*bundle)->template LoadAssetAsync<Asset>(assetName);
        co_await request;
        if (request->Result())
            CallIfSet(onSuccess, request->Result());
        else
            CallIfSet(onFailure);
    }

    // True when the bundle is held: then `onSuccess` has already run, with null if there is no such asset.
    // The flag tells it the same.
    template <class Asset>
    static bool
    LoadAsset(BundleCachePtr cache, RoutineHost owner, std::string bundleName, std::string assetName,
              std::function<void(std::shared_ptr<Asset>, bool immediate)> onSuccess, OnFailure onFailure) {
        if (BundlePtr bundle = cache->GetBundle(bundleName)) {
            CallIfSet(onSuccess, bundle->LoadAsset<Asset>(assetName), true);
            return true;
        }
        const auto later = [onSuccess](std::shared_ptr<Asset> asset) {
            CallIfSet(onSuccess, std::move(asset), false);
        };
        owner->StartRoutine(LoadAssetAsync<Asset>(cache, owner, bundleName, assetName, later, onFailure));
        return false;
    }
};

} // namespace quelt

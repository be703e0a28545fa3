#pragma once

#include "platform/core/scene/Handle.h"
#include "shell/bundles/AssetBundle.h"

#include <optional>

namespace platform {
class Object;
}

namespace quelt {

class BundleMetaData;
struct BundleMetaDataItem;

struct BundleItem {
    std::string Name;
    std::shared_ptr<AssetBundle> Bundle;
};

// The older, global registry of bundles. What it finds are mostly the templates among the text resources.
class BundleManager {
public:
    static BundleManager& Instance();

    // Looks for the resource "Bundles/<bundlekey>/<name>", in the bundle registered under that key, and for
    // the resource "<bundlekey>/<name>". Gives a handle for templates (`LoadAsset<Object>`) and a shared
    // pointer for all others; missing, with a line in the log, when there is none.
    template <class Asset>
    auto LoadAsset(const std::string& bundlekey, const std::string& name) {
        Asset* const kind = nullptr;
        auto asset = FindResource(kind, "Bundles/" + bundlekey + "/" + name);
        if (!asset) asset = FindInBundle(kind, bundlekey, name);
        if (!asset) asset = FindResource(kind, bundlekey + "/" + name);
        if (!asset) WarnMissing(bundlekey, name);
        return asset;
    }
    // "key/name"
    template <class Asset>
    auto LoadAsset(const std::string& path) {
        const std::size_t slash = path.find('/');
        const std::size_t end = slash == path.npos ? slash : path.find('/', slash + 1);
        return LoadAsset<Asset>(path.substr(0, slash),
                                slash == path.npos ? "" : path.substr(slash + 1, end - slash - 1));
    }

    // Both throw an ArgumentError when there is no bundle.
    void AddBundle(const std::string& name, std::shared_ptr<AssetBundle> bundle);
    void AddBundle(std::optional<BundleItem> item);
    void UnloadAll() { bundles_.clear(); }

    static const std::string& GetBundleUrl(const BundleMetaDataItem& it);
    // Every listed bundle has been downloaded before, in its present version.
    bool IsCached() const;

    // The extension of the first file in a folder that fits a pattern such as "cards.*", not counting
    // ".meta".
    static std::optional<std::string> findext(const std::string& dir, const std::string& name);

private:
    using Prefab = platform::Handle<platform::Object>;

    BundleManager();

    static Prefab FindResource(platform::Object*, const std::string& path);
    static std::shared_ptr<std::string> FindResource(std::string*, const std::string& path);
    // Pictures and sounds lie in bundles only.
    template <class Asset>
    static std::shared_ptr<Asset> FindResource(Asset*, const std::string&) {
        return nullptr;
    }
    // Bundles hold no templates.
    Prefab FindInBundle(platform::Object*, const std::string&, const std::string&) const { return {}; }
    template <class Asset>
    std::shared_ptr<Asset> FindInBundle(Asset*, const std::string& bundlekey, const std::string& name) const {
        const auto found = bundles_.find(bundlekey);
        return found == bundles_.end() ? nullptr : found->second.Bundle->template LoadAsset<Asset>(name);
    }
    static void WarnMissing(const std::string& bundlekey, const std::string& name);

    const BundleMetaData& meta_;
    std::map<std::string, BundleItem> bundles_;
};

} // namespace quelt

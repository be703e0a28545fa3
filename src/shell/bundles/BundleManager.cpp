/*
 * Keeps a process-wide map from names to bundles and answers lookups from it and from the
 * platform's resources. The LoadAsset template passes a typed null pointer, whose type alone picks
 * the FindResource and FindInBundle overloads, and takes the first result that is not null. The
 * list of bundle metadata is a separate source: it serves the cache check and does not fill the
 * map.
 */
#include "shell/bundles/BundleManager.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "platform/core/BundleDownloads.h"
#include "platform/core/scene/Template.h"
#include "platform/core/TextResources.h"
#include "shell/bundles/BundleMetaData.h"

#include <algorithm>

namespace quelt {

using zub::ZubLogger;

BundleManager::BundleManager() : meta_(BundleMetaData::Instance()) {}

BundleManager& BundleManager::Instance() {
    // Created at the first call and never deleted, so it can still be used while other static
    // objects are being destroyed.
    static auto* instance = new BundleManager;
    return *instance;
}

BundleManager::Prefab BundleManager::FindResource(platform::Object*, const std::string& path) {
    return platform::Template::Load(path);
}

std::shared_ptr<std::string> BundleManager::FindResource(std::string*, const std::string& path) {
    const auto& texts = platform::TextResources::Shared();
    // Checked first, so that a missing text becomes null and the search can go on, while an empty
    // text still counts as found.
    return texts.Exists(path) ? std::make_shared<std::string>(texts.Load(path)) : nullptr;
}

void BundleManager::WarnMissing(const std::string& bundlekey, const std::string& name) {
    ZubLogger::LogWarning("Unable to load " + name + " from bundle:" + bundlekey);
}

void BundleManager::AddBundle(const std::string& name, std::shared_ptr<AssetBundle> bundle) {
    if (!bundle) throw zub::ArgumentError(name + " bundle is null");
    AddBundle(BundleItem{name, std::move(bundle)});
}

void BundleManager::AddBundle(std::optional<BundleItem> item) {
    if (!item) throw zub::ArgumentError("Bundle is null");
    // A bundle added under a name already in use replaces the earlier one.
    bundles_[item->Name] = *item;
}

const std::string& BundleManager::GetBundleUrl(const BundleMetaDataItem& it) {
    return it.Url;
}

bool BundleManager::IsCached() const {
    const auto& downloads = platform::BundleDownloads::Shared();
    // With an empty list this is true, as there is nothing left to download.
    return std::all_of(meta_.Items.begin(), meta_.Items.end(),
                       [&](const auto& item) { return downloads.IsCached(item.Url, item.Hash); });
}

// The extension keeps its dot: "cards.png" gives ".png". A listing that fails is logged and then
// looks to the caller like a folder without a match.
std::optional<std::string> BundleManager::findext(const std::string& dir, const std::string& name) {
    try {
        for (const std::string& file : platform::DataFiles(dir).List("", name))
            if (!file.ends_with(".meta")) return std::filesystem::path(file).extension().string();
    } catch (const zub::Error&) {
        ZubLogger::LogException(std::current_exception());
        ZubLogger::LogWarning("Error listing files for " + dir);
    }
    return std::nullopt;
}

} // namespace quelt

/*
 * Loads one bundle by looking up its name in the catalogue and downloading it with a limited
 * number of tries. The catalogue that is held is asked first, and a fresh one is waited for if the
 * name is missing there. Each try runs as a Download that the routine waits on. The caller hears
 * through onSuccess or onFailure.
 */
#include "shell/bundles/NetworkBundleLoader.h"

#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "platform/core/BundleDownloads.h"
#include "shell/bundles/AssetBundle.h"

namespace quelt {

using zub::ZubLogger;

namespace {

// Shared by the waiting routine and the download's callback. The callback holds its own pointer,
// so it can still write here if the routine has gone.
struct Download {
    platform::BundleDownloads::Result Result;
    bool HasEnded = false;

    bool IsDone() const { return HasEnded; }
};

std::shared_ptr<Download> startDownload(const LoadBundleInfo& info) {
    auto download = std::make_shared<Download>();
    platform::BundleDownloads::Shared().Load(info.Url, info.Hash, info.Crc, {},
                                             [download](platform::BundleDownloads::Result result) {
                                                 // The result is stored before the end is flagged, so
                                                 // whoever sees IsDone finds it complete.
                                                 download->Result = std::move(result);
                                                 download->HasEnded = true;
                                             });
    return download;
}

} // namespace

zub::Routine NetworkBundleLoader::LoadBundleAsync(RoutineHost owner, std::string bundleName,
                                                  OnBundle onSuccess, OnFailure onFailure) {
    const auto catalog = std::make_shared<BundleCatalog>();
    const auto keep = [catalog](const BundleCatalog& loaded) { *catalog = loaded; };
    zub::Routine held = catalogLoader_->LoadCatalogAsync(owner, keep, true);
    co_await held;
    // A bundle may be newer than the held catalogue, so a missing name costs one fresh download
    // before it counts as an error.
    if (!catalog->GetLoadInfo(bundleName)) {
        ZubLogger::Log("Forcing catalog download, missing " + bundleName);
        zub::Routine fresh = catalogLoader_->LoadCatalogAsync(owner, keep, false);
        co_await fresh;
    }
    const std::optional<LoadBundleInfo> info = catalog->GetLoadInfo(bundleName);
    if (!info) {
        ZubLogger::LogError(bundleName + " not found in catalog. Asset names:\n" +
                            zub::Join(catalog->GetAllBundleNames(), ", "));
        CallIfSet(onFailure);
        co_return;
    }

    // With three tries and a wait of 2, the pauses add up to 4 seconds, as none precedes the first
    // try. A count of zero goes straight to onFailure.
    for (int i = 0; i < loadTryCount_; ++i) {
        if (i > 0) co_await zub::Seconds(retryWait_);
        const auto download = startDownload(*info);
        co_await download;
        const auto& result = download->Result;
        if (result.Loaded) {
            CallIfSet(onSuccess, std::make_shared<AssetBundle>(bundleName, result.Loaded));
            co_return;
        }
        ZubLogger::LogWarning("Error loading {0} {1}: {2}", info->Url, result.Status, result.Error);
    }
    CallIfSet(onFailure);
}

} // namespace quelt

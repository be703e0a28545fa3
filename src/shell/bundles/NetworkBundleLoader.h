#pragma once

#include "shell/bundles/NetworkCatalogLoader.h"

namespace quelt {

// Downloads bundles that a catalogue lists. What was downloaded once in the same version comes from this
// machine.
class NetworkBundleLoader : public IBundleLoader {
public:
    NetworkBundleLoader(std::shared_ptr<IBundleCatalogLoader> loader, int tryCount, float retryWait)
        : catalogLoader_(std::move(loader)), loadTryCount_(tryCount), retryWait_(retryWait) {}

    zub::Routine LoadBundleAsync(RoutineHost owner, std::string bundleName, OnBundle onSuccess,
                                 OnFailure onFailure) override;

private:
    std::shared_ptr<IBundleCatalogLoader> catalogLoader_;
    int loadTryCount_;
    float retryWait_;
};

} // namespace quelt

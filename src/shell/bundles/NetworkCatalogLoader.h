#pragma once

#include "shell/bundles/BundleCatalog.h"
#include "shell/bundles/IBundleLoader.h"

#include <chrono>
#include <filesystem>

namespace quelt {

// Gives the catalogue of a collection of bundles. There is no failure: it takes as long as it takes.
class IBundleCatalogLoader {
public:
    virtual ~IBundleCatalogLoader() = default;
    // `allowCached` takes the catalogue that is held; else a fresh one is waited for.
    virtual zub::Routine LoadCatalogAsync(RoutineHost owner,
                                          std::function<void(const BundleCatalog&)> onSuccess,
                                          bool allowCached) = 0;
};

// Gets the catalogue from the asset host. The last good copy is kept on this machine: it serves at once, and
// when it is old a new one is fetched behind it.
class NetworkCatalogLoader : public IBundleCatalogLoader,
                             public std::enable_shared_from_this<NetworkCatalogLoader> {
public:
    static constexpr std::chrono::seconds DefaultExpiryTime = std::chrono::hours(24);

    NetworkCatalogLoader(std::string catalogUrl, std::string baseUrl,
                         std::chrono::seconds expiryTime = DefaultExpiryTime);
    // Keeps its copy in this file instead of one named after the address.
    NetworkCatalogLoader(std::string catalogUrl, std::filesystem::path fileName, std::string baseUrl,
                         std::chrono::seconds expiryTime = DefaultExpiryTime);

    zub::Routine LoadCatalogAsync(RoutineHost owner, std::function<void(const BundleCatalog&)> onSuccess,
                                  bool allowCached) override;
    // One fetch at a time: does nothing while one runs.
    void StartBackgroundLoad(RoutineHost owner);
    zub::Routine FetchAsync();
    bool IsCacheExpired() const;
    void TryLoadCachedFile();

    // An address as a file name: "A-B/C.json" is "a_b_c.json".
    static std::string slugify(std::string_view s);

private:
    void Keep(const std::string& text);

    const std::string catalogUrl_;
    const std::filesystem::path filePath_;
    const std::string baseUrl_;
    const std::chrono::seconds expiryTime_;
    zub::RoutineHandle backgroundLoader_;
    std::optional<BundleCatalog> cache_;
};

} // namespace quelt

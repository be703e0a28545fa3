/*
 * Keeps a bundle catalogue in memory and in a file, and renews it from the web. The constructor
 * reads the file, so that LoadCatalogAsync can answer without waiting. Requests and renewals share
 * cache_: FetchAsync fills it through Keep, while LoadCatalogAsync looks every half second whether
 * it is there. Both routines call shared_from_this, so the loader must be owned by a shared_ptr.
 */
#include "shell/bundles/NetworkCatalogLoader.h"

#include "client/Slug.h"
#include "foundation/Logging.h"
#include "platform/core/DataFiles.h"
#include "platform/core/Folders.h"
#include "platform/core/WebRequest.h"

namespace quelt {

using platform::DataFiles;
using zub::ZubLogger;

namespace {

constexpr double pollSeconds = 0.5;
constexpr double retrySeconds = 5;

} // namespace

// The address is copied and not moved into the other constructor, since slugify reads it in the
// same argument list and the order of evaluation is not fixed.
NetworkCatalogLoader::NetworkCatalogLoader(std::string catalogUrl, std::string baseUrl,
                                           std::chrono::seconds expiryTime)
    : NetworkCatalogLoader(catalogUrl, platform::Folders::Data() / slugify(catalogUrl), std::move(baseUrl),
                           expiryTime) {}

NetworkCatalogLoader::NetworkCatalogLoader(std::string catalogUrl, std::filesystem::path fileName,
                                           std::string baseUrl, std::chrono::seconds expiryTime)
    : catalogUrl_(std::move(catalogUrl)), filePath_(std::move(fileName)), baseUrl_(std::move(baseUrl)),
      expiryTime_(expiryTime) {
    TryLoadCachedFile();
}

std::string NetworkCatalogLoader::slugify(std::string_view s) {
    return Slug(s, ".");
}

// A file that cannot be parsed leaves cache_ empty, so the first request waits for a download
// instead of failing.
void NetworkCatalogLoader::TryLoadCachedFile() {
    std::error_code ignored;
    if (!std::filesystem::exists(filePath_, ignored)) return;
    try {
        cache_ = BundleCatalog::LoadFromJson(platform::ReadFile(filePath_), baseUrl_);
    } catch (const zub::Error& error) {
        ZubLogger::LogException(std::current_exception());
        ZubLogger::Log("Unable to load catalog cache " + error.Message());
    }
}

// An unreadable time, such as that of a missing file, counts as expired. With the default of 24
// hours, a file written 25 hours ago is expired too.
bool NetworkCatalogLoader::IsCacheExpired() const {
    std::error_code error;
    const auto written = std::filesystem::last_write_time(filePath_, error);
    return error || std::filesystem::file_time_type::clock::now() - written > expiryTime_;
}

zub::Routine NetworkCatalogLoader::LoadCatalogAsync(RoutineHost owner,
                                                    std::function<void(const BundleCatalog&)> onSuccess,
                                                    bool allowCached) {
    const auto self = shared_from_this();
    // Emptying the cache makes the loop below wait for a download. If a fetch is already running,
    // its result serves this request as well.
    if (!allowCached) cache_.reset();
    // An expired catalogue is still handed out at once; the new one serves later requests.
    if (cache_ && IsCacheExpired()) StartBackgroundLoad(owner);
    while (!cache_) {
        // Again each time: the fetch may have been another owner's, who has gone.
        StartBackgroundLoad(owner);
        co_await zub::Seconds(pollSeconds);
    }
    // Copied because the callback may ask for a fresh catalogue, which empties cache_ while the
    // old one is still in use.
    const BundleCatalog catalog = *cache_;
    CallIfSet(onSuccess, catalog);
}

void NetworkCatalogLoader::StartBackgroundLoad(RoutineHost owner) {
    if (backgroundLoader_.IsDone()) backgroundLoader_ = owner->StartRoutine(FetchAsync());
}

zub::Routine NetworkCatalogLoader::FetchAsync() {
    const auto self = shared_from_this();
    while (true) {
        ZubLogger::Log("Downloading catalog " + catalogUrl_);
        const auto exchange = platform::WebRequest("get", catalogUrl_).Send();
        co_await exchange;
        const platform::WebReply& reply = exchange->Reply();
        if (reply.IsSuccess())
            Keep(reply.Body);
        else
            ZubLogger::LogError(zub::Format("url: {0}\n{1}: {2}", catalogUrl_, reply.Status, reply.Error));
        // This tests for a held catalogue, not for success: a failed renewal ends after one
        // attempt and keeps the old one. With nothing held, it tries again every five seconds.
        if (cache_) co_return;
        co_await zub::Seconds(retrySeconds);
    }
}

void NetworkCatalogLoader::Keep(const std::string& text) {
    try {
        // Held first: a full disk is no reason to do without it.
        cache_ = BundleCatalog::LoadFromJson(text, baseUrl_);
        ZubLogger::Log("Writing " + filePath_.string());
        DataFiles(filePath_.parent_path()).Write(filePath_.filename().string(), text);
    } catch (const zub::Error&) {
        ZubLogger::LogException(std::current_exception());
    }
}

} // namespace quelt

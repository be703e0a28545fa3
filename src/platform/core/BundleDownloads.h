#pragma once

#include "platform/core/Bundle.h"
#include "platform/core/DataFiles.h"

#include <cstdint>

namespace platform {

// Bundles from the network, kept on this machine by address and version: the same pair is never loaded twice.
// A new version takes the place of the old one.
class BundleDownloads {
public:
    struct Result {
        // Null when the download failed; then the status of the reply, 0 without one, and the reason.
        std::shared_ptr<Bundle> Loaded;
        std::int64_t Status = 0;
        std::string Error;
    };

    explicit BundleDownloads(DataFiles files);
    static BundleDownloads& Shared();

    // A version is a hash of 32 hexadecimal digits; others are refused.
    bool IsCached(std::string_view url, std::string_view hash) const;
    // Calls `then` on the main thread. Data that does not have this CRC-32 is refused; 0 takes any.
    void Load(const std::string& url, const std::string& hash, std::uint32_t crc, StillThere owner,
              std::function<void(Result)> then) const;
    // Forgets all kept bundles; those in use stay readable.
    void Clear() const;

private:
    DataFiles files_;
};

} // namespace platform

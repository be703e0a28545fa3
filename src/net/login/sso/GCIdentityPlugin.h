#pragma once

#include "platform/core/WebForm.h"

#include <cstdint>
#include <string>

// What Game Center tells of the player who has signed in there.
namespace GCIdentityPlugin {

struct IdentityResult {
    std::string PublicUrl;
    std::string Signature;
    std::string Salt;
    std::string PlayerId;
    std::string Alias;
    std::string BundleId;
    std::uint64_t Timestamp = 0;

    // As a form sends them.
    platform::WebPairs ToDictionary() const;
    std::string ToString() const;
};

struct IdentityError {
    std::string Error;

    std::string ToString() const { return "Error: " + Error; }
};

} // namespace GCIdentityPlugin

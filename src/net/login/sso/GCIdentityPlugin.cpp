#include "net/login/sso/GCIdentityPlugin.h"

namespace GCIdentityPlugin {

platform::WebPairs IdentityResult::ToDictionary() const {
    return {{"publicUrl", PublicUrl},
            {"signature", Signature},
            {"salt", Salt},
            {"playerId", PlayerId},
            {"alias", Alias},
            {"bundleId", BundleId},
            {"timestamp", std::to_string(Timestamp)}};
}

std::string IdentityResult::ToString() const {
    return "Player ID: " + PlayerId + "\nAlias: " + Alias + "\nBundleId: " + BundleId +
           "\nPublicUrl: " + PublicUrl + "\nSignature: " + Signature + "\nSalt: " + Salt +
           "\nTimestamp: " + std::to_string(Timestamp);
}

} // namespace GCIdentityPlugin

#include "net/login/sso/GCIdentityPlugin.h"

using zub::Field;

namespace GCIdentityPlugin {

namespace {

const zub::Member members[] = {
    Field<&IdentityResult::PublicUrl>("publicUrl"), Field<&IdentityResult::Signature>("signature"),
    Field<&IdentityResult::Salt>("salt"),           Field<&IdentityResult::PlayerId>("playerId"),
    Field<&IdentityResult::Alias>("alias"),         Field<&IdentityResult::BundleId>("bundleId"),
    Field<&IdentityResult::Timestamp>("timestamp"),
};

} // namespace

const zub::MemberTable IdentityResult::Members{"IdentityResult", nullptr, members};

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

/*
 * Lists the JSON names of each platform's proof and wraps the proof, whatever its type, in one
 * envelope with the platform's name.
 */
#include "net/login/sso/SsoRequestData.h"

#include <nlohmann/json.hpp>

using zub::Field;

namespace quelt {

namespace {

const zub::Member steamMembers[] = {Field<&SteamSsoRequestData::AuthTicket>("authTicket")};
const zub::Member iosMembers[] = {
    Field<&IosSsoRequestData::PublicUrl>("publicUrl"), Field<&IosSsoRequestData::Signature>("signature"),
    Field<&IosSsoRequestData::Salt>("salt"), Field<&IosSsoRequestData::PlayerId>("playerId"),
    Field<&IosSsoRequestData::Timestamp>("timestamp")};

} // namespace

const zub::MemberTable SteamSsoRequestData::Members{"SteamSsoRequestData", nullptr, steamMembers};
const zub::MemberTable IosSsoRequestData::Members{"IosSsoRequestData", nullptr, iosMembers};

nlohmann::ordered_json SsoRequestData::ToJson() const {
    nlohmann::ordered_json proof;
    // PlatformData must not be null here.
    zub::WriteMembers(*PlatformData, proof);
    // For Steam this gives {"platform": ..., "props": {"authTicket": ...}}: nlohmann reads a list
    // of pairs that start with strings as an object.
    return {{"platform", Platform}, {"props", std::move(proof)}};
}

} // namespace quelt

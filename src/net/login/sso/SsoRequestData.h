#pragma once

#include "foundation/Members.h"

#include <cstdint>
#include <memory>
#include <string>

namespace quelt {

// What proves to the game server who the player is on a platform. Never log it.
class IPlatformRequestData : public zub::Bindable {};

// What a sign-in with the platform's account has given.
struct SsoRequestData {
    std::string Platform;
    std::shared_ptr<const IPlatformRequestData> PlatformData;

    nlohmann::ordered_json ToJson() const;
};

struct SteamSsoRequestData : IPlatformRequestData {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // In Base64.
    std::string AuthTicket;
};

struct IosSsoRequestData : IPlatformRequestData {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Where the key is that verifies the signature.
    std::string PublicUrl;
    std::string Signature;
    std::string Salt;
    std::string PlayerId;
    std::int64_t Timestamp = 0;
};

} // namespace quelt

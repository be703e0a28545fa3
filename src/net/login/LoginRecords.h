#pragma once

#include "client/UserProfile.h"

#include <optional>
#include <string>

namespace quelt {

// With what somebody signs in or makes an account. Never log it.
struct LoginRequestData {
    std::string Username;
    std::string Password;
    std::optional<std::string> Email = {};
    // Whether the player wants news by email; told only with a registration.
    std::optional<bool> Optin = {};

    // Without what is missing. An empty email counts as none.
    nlohmann::ordered_json ToJson() const;
};

struct LoginDetails : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int UserId = 0;
    std::string UserName;
    // What the game server knows the player by from now on. Never log it.
    std::string AccessToken;
    bool IsDeveloper = false;
};

// The game server's answer to a login, a platform's sign-in, a link or a registration.
struct LoginResponse : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::optional<UserProfile> Profile;
    std::optional<LoginDetails> Login;
    // These two go before those of the profile.
    std::optional<std::string> Avatar;
    std::optional<std::string> Playmat;
};

} // namespace quelt

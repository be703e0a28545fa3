#pragma once

#include "platform/core/scene/Component.h"

#include <string>

namespace quelt {

// The session: who is signed in, as it is remembered between runs. It stands among the objects that survive
// scene changes.
class LoginInfo : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Missing when there is no such object yet: then nobody is signed in.
    static platform::Handle<LoginInfo> Instance();

    // What the game server knows the player by; empty when nobody is signed in. Never log it.
    std::string UserToken() const;
    bool IsLoggedIn() const;
    // The account belongs to a developer.
    bool IsDev() const;
};

} // namespace quelt

#pragma once

#include "platform/core/scene/Component.h"

#include <functional>
#include <string>

namespace quelt {

// Tells a screen that something has changed on the server, by a channel for the player who is signed in.
class SocketTrigger : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The action runs for every message, as long as this component lives. Nothing happens while nobody is
    // signed in.
    void Init(const std::string& channel, std::function<void()> action);
};

} // namespace quelt

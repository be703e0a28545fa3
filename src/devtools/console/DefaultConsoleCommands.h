#pragma once

#include "platform/core/scene/Component.h"

#include <string>

namespace quelt {

// What developers can type on every screen.
class DefaultConsoleCommands : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Signs out: the session belongs to the server before. No address leads back to the configured one.
    void SetServerUrl(std::string address);
    void PushScreen(std::string name);
    // Takes up a session: "name&token&id".
    void Login(std::string session);
};

} // namespace quelt

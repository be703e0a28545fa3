#pragma once

#include "online/arena/ArenaWaitingScreenController.h"
#include "platform/core/scene/Component.h"

namespace quelt {

class ArenaWaitingScreenView;

// Waiting for an opponent in the arena. When there is one, the arena opens the game.
class ArenaWaitingScreenStarter : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ArenaWaitingScreenView> view;

    // Paths of the game server.
    static void Open(const std::string& joinPath, const std::string& leavePath);

private:
    ArenaWaitingScreenController controller_;
};

} // namespace quelt

#pragma once

#include "platform/core/scene/Component.h"

namespace platform {
class CanvasGroup;
}

namespace quelt {

class NetworkBattleBoardController;

// Tells the player of a game by turns that the server has his moves, and that he can leave. Runs anew each
// time its object is switched on.
class NetworkSenderChecker : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> mainObject;
    platform::Handle<platform::CanvasGroup> text;
    platform::Handle<NetworkBattleBoardController> network;

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    zub::Routine FadeIn();

    bool _checkAllowed = false;
    zub::RoutineHandle fading_;
};

} // namespace quelt

#pragma once

#include "platform/core/scene/Component.h"

namespace platform {

// Lets the player in: while there are event systems and none of them is enabled on an active object, no
// pointer or key reaches any widget or collider. Scenes that never lock the player out can do without.
class EventSystem : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Whether input is let through now.
    static bool IsInputOn();

protected:
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;
};

} // namespace platform

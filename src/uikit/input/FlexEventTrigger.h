#pragma once

#include "platform/core/scene/Component.h"

#include <vector>

namespace quelt {

// Receives the pointer for a card or another object with a collider. Which handlers it has is decided by
// whoever owns the current input mode.
class FlexEventTrigger : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Components that handle gestures: set in scenes, or by the input assignments of a card system.
    std::vector<platform::Handle<platform::Component>> triggers;
    // Zones switch it off while their card is out of view.
    bool eventsEnabled = true;
};

} // namespace quelt

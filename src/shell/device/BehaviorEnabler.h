#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

// Switches a component on and off together with its own object.
class BehaviorEnabler : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // May be missing.
    platform::Handle<platform::Component> target;

protected:
    void OnEnabled() override {
        if (target) target->SetEnabled(true);
    }
    void OnDisabled() override {
        if (target) target->SetEnabled(false);
    }
};

} // namespace quelt

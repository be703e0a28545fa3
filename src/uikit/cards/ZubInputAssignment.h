#pragma once

#include "platform/core/scene/Component.h"

#include <string>
#include <vector>

namespace quelt {

// The pointer handlers that an input mode gives to the cards of one input state.
class ZubInputAssignment : public platform::Component {
public:
    using TargetEvent = platform::Event<platform::Handle<platform::Object>>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The name of the object is the input state, whatever InputState says.
    bool InputStateIsName = true;
    std::string InputState;
    std::vector<platform::Handle<platform::Component>> flexEvents;
    TargetEvent OnAssignTarget;
    // The card that is being assigned.
    platform::Handle<platform::Object> target;

    virtual void Assign();

protected:
    void OnWake() override;
};

} // namespace quelt

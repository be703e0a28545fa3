#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

// Lets the animator of its object begin later, the further right and up the object stands: a row of things
// appears one after the other. Until then the object is out of sight; its animation must bring it to its
// place.
class AnimatorDelay : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // In seconds, and in seconds for each unit to the right and up.
    float minDelay = 0.2f;
    float xFactor = 0.001f;
    float yFactor = 0.01f;

protected:
    void OnWake() override;
    void OnStart() override;
};

} // namespace quelt

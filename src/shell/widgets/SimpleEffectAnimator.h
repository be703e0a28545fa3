#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

// An effect that rises and is gone.
class SimpleEffectAnimator : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // In seconds.
    float effectTime = 1;
    // The height in its parent to which it rises.
    float effectSize = 1;

protected:
    void OnStart() override;
};

} // namespace quelt

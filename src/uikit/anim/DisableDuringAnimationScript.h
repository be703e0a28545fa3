#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

class ZubAnimController;

// Hides buttons and other controls while the animation queue plays.
class DisableDuringAnimationScript : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ZubAnimController> animController;
    platform::Handle<platform::Object> target;

protected:
    void OnFrame() override;
};

} // namespace quelt

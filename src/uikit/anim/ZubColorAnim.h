#pragma once

#include "platform/core/scene/Color.h"
#include "uikit/anim/ZubAnim.h"

namespace quelt {

// A ColorAnim that is set up in a scene.
class ZubColorAnim : public ZubTargetAnim {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Color finalColor;

    AnimPtr CreateAnim() override;
};

} // namespace quelt

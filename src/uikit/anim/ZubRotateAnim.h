#pragma once

#include "uikit/anim/ZubAnim.h"

namespace quelt {

// A RotateAnim that is set up in a scene.
class ZubRotateAnim : public ZubTargetAnim {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Degrees about x, y and z.
    platform::Vector3 targetRotation;

    AnimPtr CreateAnim() override;
};

} // namespace quelt

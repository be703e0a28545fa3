#pragma once

#include "uikit/anim/ZubAnim.h"

namespace quelt {

// A pause, made as the sequence that code uses for its delays.
class ZubWaitAnim : public ZubAnim {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    float duration = 1;

    AnimPtr CreateAnim() override { return Delay(duration); }
    static AnimPtr Delay(float seconds);
};

} // namespace quelt

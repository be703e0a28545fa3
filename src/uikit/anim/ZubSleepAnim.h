#pragma once

#include "uikit/anim/ZubAnim.h"

namespace quelt {

// Does nothing for a while.
class ZubSleepAnim : public ZubAnim {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    float duration = 0;

    AnimPtr CreateAnim() override;
};

} // namespace quelt

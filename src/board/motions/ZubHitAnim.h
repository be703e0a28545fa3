#pragma once

#include "uikit/anim/ZubAnim.h"

namespace quelt {

// Something strikes the target, or heals it: an effect at its place, a number that flies up, and a shudder.
class ZubHitAnim : public ZubTargetAnim {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    ZubHitAnim() { targetParameter = "target"; }

    // Templates; either may be missing. The number shows the parameter "stringValue".
    platform::Handle<platform::Object> effect, number;
    // How far the target is thrown to and fro.
    float shudder = 0.04f;

    AnimPtr CreateAnim() override;
};

} // namespace quelt

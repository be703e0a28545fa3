#pragma once

#include "uikit/anim/ZubAnim.h"

namespace quelt {

// A TranslateAnim that is set up in a scene.
class ZubTranslateAnim : public ZubAnim {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    float duration = 0.5f;
    // The parameter "target" when this is empty or unknown.
    std::string targetParameter;
    platform::Vector3 translateBy;
    platform::Curve curve = platform::Curve::Linear(0, 0, 1, 1);

    AnimPtr CreateAnim() override;
};

} // namespace quelt

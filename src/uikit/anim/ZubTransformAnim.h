#pragma once

#include "uikit/anim/TransformStruct.h"
#include "uikit/anim/ZubPlacingAnim.h"

namespace quelt {

// A TransformAnim that is set up in a scene.
class ZubTransformAnim : public ZubPlacingAnim<TransformStruct> {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    TransformStruct destStruct;

    AnimPtr CreateAnim() override;

protected:
    void OnWake() override { ReadDest(destStruct); }
};

} // namespace quelt

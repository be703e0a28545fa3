#pragma once

#include "uikit/anim/TransformStruct.h"
#include "uikit/anim/ZubPlacingAnim.h"

namespace quelt {

// A UITextAnim that is set up in a scene.
class UITextAnimation : public ZubPlacingAnim<TransformLocalStruct> {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    TransformLocalStruct destStruct;

    AnimPtr CreateAnim() override;

protected:
    void OnStart() override { ReadDest(destStruct); }
};

} // namespace quelt

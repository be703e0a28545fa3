#pragma once

#include "uikit/anim/TransformStruct.h"
#include "uikit/anim/ZubPlacingAnim.h"

namespace quelt {

// A ShuffleAnim that is set up in a scene.
class ZubShuffleAnim : public ZubPlacingAnim<TransformStruct> {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    TransformStruct basePositionStruct;
    // How far chance may go: for the place itself, and from there.
    platform::Vector3 baseMaxDelta;
    platform::Vector3 shuffleMaxDelta;

    AnimPtr CreateAnim() override;

protected:
    void OnWake() override { ReadDest(basePositionStruct); }
};

} // namespace quelt

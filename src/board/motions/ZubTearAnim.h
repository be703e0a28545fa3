#pragma once

#include "uikit/anim/ZubAnim.h"

namespace quelt {

// Tears the picture of a card in two; the halves fall and fade. The card is seen again where it goes next.
class ZubTearAnim : public ZubTargetAnim {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    ZubTearAnim() { targetParameter = "target"; }

    AnimPtr CreateAnim() override;
};

} // namespace quelt

#pragma once

#include "uikit/cards/StackScroller.h"

namespace quelt {

// A row in which few cards lie as close to each other as many, in the middle.
class EvenRow : public StackScroller {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    EvenRow() { LerpMiddle = true; }

    TransformStruct GetLoc(int idx) override;
};

} // namespace quelt

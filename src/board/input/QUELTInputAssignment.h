#pragma once

#include "uikit/cards/ZubInputAssignment.h"

namespace quelt {

// The handlers of an input state, and how cards and avatars of that state look.
class QUELTInputAssignment : public ZubInputAssignment {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Names of glows. Without the first one avatars do not glow either.
    std::string glowEffect, glowEffectAvatar;
    bool isChosen = false; // shown by a check mark
    bool showZoomButton = false;

    void Assign() override;
};

} // namespace quelt

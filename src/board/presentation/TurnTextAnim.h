#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

// Slides a label into the middle, where it swells, and out again.
class TurnTextAnim : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> targetRt;
    platform::Handle<platform::Object> startPos, endPos;

    void ShowTurnText();
};

} // namespace quelt

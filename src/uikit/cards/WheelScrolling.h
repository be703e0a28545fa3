#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/PointerEvents.h"

namespace quelt {

// Lets the wheel scroll the zone of its object.
class WheelScrolling : public platform::Component, public platform::WheelHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    float Seconds = 0.12f;

    void OnWheel(platform::PointerRecord& record) override;
};

} // namespace quelt

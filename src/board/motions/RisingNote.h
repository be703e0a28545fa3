#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

// Lets its object pop up, rise, fade, and go.
class RisingNote : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    float rise = 0.4f, seconds = 0.65f;

protected:
    void OnStart() override;
};

} // namespace quelt

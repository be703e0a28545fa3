#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

class ZubBaseScroller;

// Shows how many cards a zone has on the label of its object.
class ZoneCount : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The one around it when left empty.
    platform::Handle<ZubBaseScroller> Zone;

protected:
    void OnFrame() override;

private:
    int shown_ = -1;
};

} // namespace quelt

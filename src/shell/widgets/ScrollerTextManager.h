#pragma once

#include "platform/core/scene/Component.h"

namespace platform {
class Label;
}

namespace quelt {

class ZubBaseScroller;

// Shows how many cards lie before or after the visible ones of the zone that it is in.
class ScrollerTextManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Below 0 those before, above 0 those after.
    void UpdateText(int dest);

protected:
    void OnEnabled() override;

private:
    platform::Handle<ZubBaseScroller> scroller;
    platform::Handle<platform::Label> txt;
};

} // namespace quelt

#pragma once

#include "platform/core/scene/Component.h"

#include <vector>

namespace platform {
class CanvasGroup;
}

namespace quelt {

class ZubBaseScroller;

// Lets buttons be used only while a zone is empty. The zone's PostRefreshEvent calls ScrollerRefreshHandler.
class DisableButtonsOnScrollerFill : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ZubBaseScroller> scroller;
    std::vector<platform::Handle<platform::CanvasGroup>> targets;

    void ScrollerRefreshHandler();
};

} // namespace quelt

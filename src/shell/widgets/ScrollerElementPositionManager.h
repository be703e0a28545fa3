#pragma once

#include "platform/core/scene/Component.h"
#include "uikit/anim/ZubAnimHelper.h"

namespace quelt {

class ZubBaseScroller;

enum class ScrollerElementSelection { first, last };
std::span<const zub::EnumName> NamesOf(ScrollerElementSelection);

// Keeps its object beside the first or the last card of a zone. The zone's PostRefreshEvent calls
// OnScrollerRefresh.
class ScrollerElementPositionManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    ZubAnimHelper animController;
    platform::Handle<ZubBaseScroller> scroller;
    platform::Vector3 offset;
    ScrollerElementSelection elementToUse = ScrollerElementSelection::first;
    // What becomes of the object's active flag when there is no card, and when there is one.
    bool disableIfNoElements = true;
    bool doNotEnable = false;

    // Moves when everything that is queued now has ended.
    void OnScrollerRefresh();
    void UpdatePosition();
};

} // namespace quelt

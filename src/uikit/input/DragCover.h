#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/PointerEvents.h"

namespace quelt {

// Lies over a table while something is open there. Whoever drags on it means what lies below: the cover
// opens, and the drag goes on there.
class DragCover : public platform::Component, public platform::PointerDragHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Has to put the cover away.
    platform::Event<> OnOpen;

    void OnBeginDrag(platform::PointerRecord& record) override;
    void OnDrag(platform::PointerRecord&) override {}
};

} // namespace quelt

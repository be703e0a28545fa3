#pragma once

#include "platform/core/scene/Component.h"
#include "uikit/input/DragHandler.h"
#include "uikit/input/InfinitePlane.h"
#include "uikit/input/ThreePointLine.h"

namespace quelt {

// Draws a line of arrows from what a DragHandler drags to the pointer, or to the zone under it.
class DragArrowHelper : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<InfinitePlane> dragPlane;
    platform::Handle<ThreePointLine> line;
    platform::Handle<DragHandler> dragHandler;
    // Listens to the handler by itself. Else the scene wires the operations below to its events.
    bool autoInit = true;

    void OnDragStarted();
    void OnDragStopped();
    void OnDragging(platform::Vector2 screenPosition);

protected:
    void OnStart() override;
};

} // namespace quelt

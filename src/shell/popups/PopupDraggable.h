#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/PointerEvents.h"

#include <optional>

namespace platform {
class Camera;
}

namespace quelt {

// Lets the player drag a popup about the screen, but not out of it.
class PopupDraggable : public platform::Component, public platform::PointerDragHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // What moves.
    platform::Handle<platform::Object> _dragTarget;
    // The ground of the screen, in whose plane it moves.
    platform::Handle<platform::Object> _mainCanvas;
    // For canvases in the 3D world: what shows them.
    platform::Handle<platform::Camera> _camera;

    void OnBeginDrag(platform::PointerRecord& record) override;
    void OnDrag(platform::PointerRecord& record) override;

private:
    // Missing when the plane is seen from its edge.
    std::optional<platform::Vector3> PointOnCanvas(platform::Vector2 screenPoint) const;

    platform::Vector2 _difference;
    platform::Vector3 _boundsLower;
    platform::Vector3 _boundsUpper;
};

} // namespace quelt

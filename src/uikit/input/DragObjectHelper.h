#pragma once

#include "platform/core/scene/Component.h"
#include "uikit/anim/TransformStruct.h"
#include "uikit/input/DragHandler.h"
#include "uikit/input/InfinitePlane.h"

namespace quelt {

// Moves what a DragHandler drags over a plane, and puts it back when it was dropped nowhere.
class DragObjectHelper : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<InfinitePlane> dragPlane;
    platform::Handle<DragHandler> dragHandler;
    // Listens to the handler by itself. Else the scene wires the operations below to its events.
    bool autoInit = true;
    // The thing hangs on the pointer by the spot where it was taken, not by its middle.
    bool keepsGrip = false;
    // Turns the thing to these angles while it is dragged, in so many seconds.
    bool rotateOnStart = false;
    platform::Vector3 rotateVector;
    float rotateTime = 0.5f;
    // Something else that is put back along with it.
    platform::Handle<platform::Object> _lastDragTargetTransform;

    void OnBeginDrag();
    void OnDragging(platform::Vector2 screenPosition);
    void ResetDragTarget();

protected:
    void OnStart() override;

private:
    zub::Routine Rotate();
    platform::Vector3 Grip() const;

    TransformStruct startPosition_;
    // From the spot where the thing was taken to its middle.
    platform::Vector3 grip_;
    zub::RoutineHandle rotation_;
};

} // namespace quelt

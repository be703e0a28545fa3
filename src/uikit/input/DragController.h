#pragma once

#include "platform/core/scene/Component.h"
#include "uikit/anim/TransformStruct.h"
#include "uikit/input/DragInfo.h"
#include "uikit/input/FlexHandlers.h"
#include "uikit/input/InfinitePlane.h"

namespace quelt {

// Moves a dragged card over a plane, tilted the way it goes, and drops it on a zone or puts it back. Cards
// tell of their drags through FlexDrag.
class DragController : public platform::Component, public IDragListener {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<InfinitePlane> DragPlane;
    // How fast the card leans over: the share of the way that it goes in a second.
    float RotationSpeed = 0;
    // How far it leans over, in degrees.
    float RotationValue = 0;

    bool IsDragging() const { return draggingObject_ != nullptr; }

    void OnDragBegin(platform::Handle<DragInfo> dragInfo, platform::Handle<platform::Object> target,
                     platform::Vector3 position) override;
    void OnDrag(platform::Handle<DragInfo> dragInfo, platform::Handle<platform::Object> target,
                platform::Vector3 position) override;
    void OnDragFinish(platform::Handle<DragInfo> dragInfo, platform::Handle<platform::Object> target,
                      platform::Vector3 position, const std::function<void()>& onDrop) override;
    void OnDragCancelled(platform::Handle<DragInfo> dragInfo,
                         platform::Handle<platform::Object> target) override;

    static void ResetDropZones(const DragInfo& dragInfo);
    // The axis about which something leans that moves between these points; zero when it stands still.
    static platform::Vector3 GetRotationDirection(platform::Vector3 dragged, platform::Vector3 previous);

private:
    void PutBack(platform::Object& target);
    void StopTilt();
    void UpdateDropZones(const DragInfo& dragInfo, platform::Vector2 screenPoint);
    zub::Routine Tilt();

    platform::Vector3 rotationDirection_;
    TransformStruct startTransform_;
    platform::Handle<platform::Object> draggingObject_;
    platform::Handle<DropZone> activeDropZone_;
    platform::Vector3 previousPoint_;
    zub::RoutineHandle rotationCoroutine_;
};

} // namespace quelt

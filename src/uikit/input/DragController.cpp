/*
 * Moves one object at a time to where the pointer's ray meets a plane, and keeps track of the drop
 * zone under the pointer. A set draggingObject_ marks a running drag; calls for another target are
 * ignored meanwhile. OnDrag writes the direction of motion, and the Tilt routine uses it up frame
 * by frame. Finish and cancel both stop the tilt and hide the zones; they differ in whether a drop
 * can happen.
 */
#include "uikit/input/DragController.h"

#include "foundation/Clock.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Pointer.h"
#include "uikit/cards/ZubBaseScroller.h"

using platform::Handle;
using platform::Object;
using platform::Quaternion;
using platform::Vector3;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    platform::Required(Field<&DragController::DragPlane>("DragPlane")),
    Field<&DragController::RotationSpeed>("RotationSpeed"),
    Field<&DragController::RotationValue>("RotationValue"),
};

constexpr float shortestMotion = 0.00001f;

void showZones(const DragInfo& dragInfo, bool isShown) {
    for (const Handle<DropZone>& zone : dragInfo.DropZones)
        if (zone) zone->Owner().SetActive(isShown);
}

} // namespace

const zub::MemberTable DragController::Members{"DragController", &Component::Members, members};

void DragController::OnDragBegin(Handle<DragInfo> dragInfo, Handle<Object> target, Vector3) {
    // A second begin must not overwrite the start place of the drag that is under way.
    if (IsDragging()) return;
    platform::Pointer::Carry();
    draggingObject_ = target;
    activeDropZone_ = nullptr;
    // Taken before the first move, since PutBack returns the target to this place.
    startTransform_ = TransformStruct(target->Place());
    showZones(*dragInfo, true);
    rotationDirection_ = {};
    // Comes after draggingObject_ is set, because the routine ends as soon as that is null.
    rotationCoroutine_ = StartRoutine(Tilt());
}

void DragController::OnDrag(Handle<DragInfo> dragInfo, Handle<Object> target, Vector3 position) {
    // A drag may also start with a move: the missing begin is made up for here.
    if (!IsDragging()) OnDragBegin(dragInfo, target, position);
    if (target != draggingObject_) return;
    // If the ray misses the plane, the target stays where it is. The zones are still checked, as
    // they go by the screen point.
    if (const auto hit = DragPlane->Raycast(position.Flat())) {
        target->Place().SetPosition(*hit);
        rotationDirection_ = GetRotationDirection(*hit, previousPoint_);
        previousPoint_ = *hit;
    }
    UpdateDropZones(*dragInfo, position.Flat());
}

void DragController::OnDragFinish(Handle<DragInfo> dragInfo, Handle<Object> target, Vector3,
                                  const std::function<void()>& onDrop) {
    if (!IsDragging() || target != draggingObject_) return;
    // Clears draggingObject_, so from here on only the parameter names the target.
    StopTilt();
    if (activeDropZone_) {
        // The zone hears of the exit before onDrop runs. Its own OnDrop is not raised here.
        activeDropZone_->OnDragExit.Raise();
        if (onDrop) onDrop();
    } else {
        PutBack(*target);
    }
    ResetDropZones(*dragInfo);
}

void DragController::OnDragCancelled(Handle<DragInfo> dragInfo, Handle<Object> target) {
    if (target != draggingObject_) return;
    StopTilt();
    if (activeDropZone_) activeDropZone_->OnDragExit.Raise();
    // A null target gets this far when draggingObject_ is null as well; then there is nothing to
    // put back.
    if (target) PutBack(*target);
    ResetDropZones(*dragInfo);
}

void DragController::PutBack(Object& target) {
    startTransform_.SetTransform(target.Place());
    ZubBaseScroller::Settle(target);
}

void DragController::StopTilt() {
    rotationDirection_ = {};
    // The handle is emptied in the same step, so that a later call does not stop the same routine
    // again.
    StopRoutine(std::exchange(rotationCoroutine_, {}));
    draggingObject_ = nullptr;
}

void DragController::ResetDropZones(const DragInfo& dragInfo) {
    showZones(dragInfo, false);
}

void DragController::UpdateDropZones(const DragInfo& dragInfo, platform::Vector2 screenPoint) {
    // The active zone stays active while the pointer is on it, even where another overlaps it.
    // Once it is left, the list is searched in its order, so one call can leave a zone and enter
    // the next.
    if (activeDropZone_ && !IsUnder(screenPoint, activeDropZone_->Owner())) {
        // Cleared before the event is raised, so that listeners find the zone already left.
        const Handle<DropZone> left = std::exchange(activeDropZone_, nullptr);
        zub::ZubLogger::Log("Exited DropZone " + left->Owner().Name());
        left->OnDragExit.Raise();
    }
    if (activeDropZone_) return;
    for (const Handle<DropZone>& zone : dragInfo.DropZones) {
        if (!zone || !IsUnder(screenPoint, zone->Owner())) continue;
        activeDropZone_ = zone;
        zone->OnDragEnter.Raise();
        zub::ZubLogger::Log("Entered DropZone " + zone->Owner().Name());
        return;
    }
}

Vector3 DragController::GetRotationDirection(Vector3 dragged, Vector3 previous) {
    const Vector3 way = dragged - previous;
    if (way.Length() < shortestMotion) return {};
    // The motion turned by a quarter about the vertical axis, without its height: moving by (0, 0,
    // 2) gives (1, 0, 0), and (1, 0, 0) gives (0, 0, -1).
    return Vector3{way.z, 0, -way.x}.Normalized();
}

zub::Routine DragController::Tilt() {
    while (draggingObject_) {
        const bool isMoving = rotationDirection_ != Vector3{};
        const Quaternion goal =
            isMoving ? Quaternion::AboutAxis(rotationDirection_, RotationValue) : Quaternion{};
        // A share of the way that is left, so the turn slows down near its goal: speed 5 and a
        // frame of 0.02 s cover a tenth of it.
        const float share = RotationSpeed * static_cast<float>(zub::Clock::Current().FrameTime());
        platform::Transform& place = draggingObject_->Place();
        place.SetRotation(Lerp(place.Rotation(), goal, share));
        // Used up in each frame. Unless OnDrag sets it again before the next pass, the object
        // counts as still and levels out.
        rotationDirection_ = {};
        co_await zub::NextFrame();
    }
}

} // namespace quelt

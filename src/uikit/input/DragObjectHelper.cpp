/*
 * Drags an object along a plane in answer to a drag handler's events. The begin step stores the
 * target's place and, if so set, its grip offset, and starts the turning routine. Each move then
 * puts the target where the pointer's ray meets the plane, plus that offset. A drop on nothing
 * stops the turning and restores the stored place. The steps share the handler's lastDragTarget,
 * which must be set before the begin step runs.
 */
#include "uikit/input/DragObjectHelper.h"

#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Pointer.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/input/DragInfo.h"

using platform::Operation;
using platform::Quaternion;
using platform::Required;
using platform::Vector2;
using platform::Vector3;
using zub::Field;

namespace quelt {

namespace {

using This = DragObjectHelper;

const zub::Member members[] = {
    Required(Field<&This::dragPlane>("dragPlane")),
    Required(Field<&This::dragHandler>("dragHandler")),
    Field<&This::autoInit>("autoInit"),
    Field<&This::keepsGrip>("keepsGrip"),
    Field<&This::rotateOnStart>("rotateOnStart"),
    Field<&This::rotateVector>("rotateVector"),
    Field<&This::rotateTime>("rotateTime"),
    Field<&This::_lastDragTargetTransform>("_lastDragTargetTransform"),
    Operation<&This::OnBeginDrag>("OnBeginDrag"),
    Operation<&This::OnDragging>("OnDragging"),
    Operation<&This::ResetDragTarget>("ResetDragTarget"),
};

} // namespace

const zub::MemberTable DragObjectHelper::Members{"DragObjectHelper", &Component::Members, members};

void DragObjectHelper::OnStart() {
    if (!autoInit) return;
    dragHandler->OnDragStarted.Add(this, [this](auto) { OnBeginDrag(); });
    dragHandler->OnDragging.Add(this, [this](Vector2 position) { OnDragging(position); });
    dragHandler->OnNoDrop.Add(this, [this] { ResetDragTarget(); });
}

void DragObjectHelper::OnBeginDrag() {
    platform::Pointer::Carry();
    startPosition_ = TransformStruct(dragHandler->lastDragTarget->Place());
    // Set anew at each start, because OnDragging adds the offset without asking keepsGrip.
    grip_ = keepsGrip ? Grip() : Vector3{};
    if (rotateOnStart) rotation_ = StartRoutine(Rotate());
}

void DragObjectHelper::OnDragging(Vector2 screenPosition) {
    // When the ray misses the plane, the target stays where the last hit put it.
    if (const auto hit = dragPlane->Raycast(screenPosition))
        dragHandler->lastDragTarget->Place().SetPosition(*hit + grip_);
}

Vector3 DragObjectHelper::Grip() const {
    platform::Object& target = *dragHandler->lastDragTarget;
    // It can have slid away from under the pointer.
    if (!IsUnder(dragHandler->pressPosition, target)) return {};
    const Vector3 middle = target.Place().Position();
    // Measured on the parallel plane through the middle, so the offset runs along the drag plane
    // and does not lift the target off it. With the middle at (2, 1, 0) and the pressed spot at
    // (1.5, 1, 0) the grip is (0.5, 0, 0), and a later hit at (4, 1, 0) puts the middle at (4.5,
    // 1, 0).
    const auto taken = dragPlane->RaycastThrough(middle, dragHandler->pressPosition);
    return taken ? middle - *taken : Vector3{};
}

zub::Routine DragObjectHelper::Rotate() {
    const double start = zub::Clock::Current().Time();
    // A handle of its own: the turn stays with this target when the handler goes on to another,
    // and the loop ends once the handle is empty.
    const platform::Handle<platform::Object> target = dragHandler->lastDragTarget;
    const Quaternion from = target->Place().LocalRotation(), to = Quaternion::FromEuler(rotateVector);
    while (target && zub::Clock::Current().Time() < start + rotateTime) {
        // x runs from -1 towards 0, so the weight 1 - x^4 rises fast and then eases out. With
        // rotateTime 0.5, after 0.25 seconds x is -0.5 and the weight 0.9375. With rotateTime 0
        // the loop is not entered, so nothing is divided by it.
        const float x = static_cast<float>(zub::Clock::Current().Time() - start) / rotateTime - 1;
        target->Place().SetLocalRotation(Lerp(from, to, 1 - x * x * x * x));
        co_await zub::NextFrame();
    }
}

void DragObjectHelper::ResetDragTarget() {
    if (const auto& target = dragHandler->lastDragTarget) {
        // Stopped first, or the routine would go on turning a target that has been put back.
        StopRoutine(std::exchange(rotation_, {}));
        startPosition_.SetTransform(target->Place());
        // It can have been taken in mid-air, or its place be another one by now.
        ZubBaseScroller::Settle(*target);
    }
    // Runs even without a drag target. The exchange empties the field, so the object is put back
    // once and has to be set again for the next time.
    if (const auto other = std::exchange(_lastDragTargetTransform, nullptr))
        startPosition_.SetTransform(other->Place());
}

} // namespace quelt

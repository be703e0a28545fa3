/*
 * Turns pointer events into at most one swipe per drag. A press clears the caught flag and notes
 * where the target stands; drags move the target and test the distance, and the end of the drag
 * and the release test it again. Once a swipe is caught, further drag events neither move the
 * target nor raise the event. The release then locks a button on the same object, and the target
 * goes back if that is wanted.
 */
#include "shell/input/UiElementSwipeCatcher.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/UserInterface.h"

#include <cmath>

using platform::PointerRecord;
using platform::Vector2;
using zub::Field;

namespace quelt {

namespace {

using This = UiElementSwipeCatcher;

const zub::Member members[] = {
    Field<&This::sensitivityForEventFire>("sensitivityForEventFire"),
    Field<&This::OnSwipe>("OnSwipe"),
    Field<&This::targetObjectForMoving>("targetObjectForMoving"),
    Field<&This::objectMovingLimits>("objectMovingLimits"),
    Field<&This::returnToStartPositionOnEnd>("returnToStartPositionOnEnd"),
    Field<&This::objectMovingXLeft>("objectMovingXLeft"),
    Field<&This::objectMovingXRight>("objectMovingXRight"),
    Field<&This::objectMovingYUp>("objectMovingYUp"),
    Field<&This::objectMovingYDown>("objectMovingYDown"),
};

// Long enough for this release to be over.
constexpr double buttonPause = 0.01;

} // namespace

const zub::MemberTable UiElementSwipeCatcher::Members{"UiElementSwipeCatcher", &Component::Members, members};

// Sets a direction that isn't allowed to 0. A negative x is checked against objectMovingXRight and
// a negative y against objectMovingYDown, so (-30, 10) with objectMovingXRight off becomes (0,
// 10). An axis whose limit is 0 or less isn't filtered, so its way still counts for a swipe.
Vector2 UiElementSwipeCatcher::Filter(Vector2 offset) const {
    if (objectMovingLimits.x > 0 && !(offset.x < 0 ? objectMovingXRight : objectMovingXLeft)) offset.x = 0;
    if (objectMovingLimits.y > 0 && !(offset.y < 0 ? objectMovingYDown : objectMovingYUp)) offset.y = 0;
    return offset;
}

// One axis is enough. With a sensitivity of (50, 0), a way of (-60, 200) is a swipe because 60 >
// 50, while y can't count at all; exactly 50 is too little. Listeners get the unfiltered way, here
// (-60, 200).
void UiElementSwipeCatcher::TestSwipe(const PointerRecord& record) {
    if (_isSwipeCatched) return;
    const Vector2 way = record.Position - record.PressPosition, counted = Filter(way);
    const auto isFar = [](float distance, float sensitivity) {
        return sensitivity > 0 && std::abs(distance) > sensitivity;
    };
    if (!isFar(counted.x, sensitivityForEventFire.x) && !isFar(counted.y, sensitivityForEventFire.y)) return;
    OnSwipe.Raise(way);
    _isSwipeCatched = true;
}

void UiElementSwipeCatcher::OnPointerDown(PointerRecord&) {
    _isSwipeCatched = false;
    // ReturnTarget goes back to this place, so it has to be noted before a drag moves the target.
    if (targetObjectForMoving)
        _targetObjectStartPosition = targetObjectForMoving->Place().LocalPosition().Flat();
}

void UiElementSwipeCatcher::OnBeginDrag(PointerRecord&) {
    _isSwipeCatched = false;
}

void UiElementSwipeCatcher::OnDrag(PointerRecord& record) {
    if (_isSwipeCatched) return;
    if (targetObjectForMoving) {
        const Vector2 way = record.Position - record.PressPosition;
        const Vector2 step = Filter({way.x * objectMovingLimits.x, way.y * objectMovingLimits.y});
        platform::Transform& place = targetObjectForMoving->Place();
        place.SetLocalPosition(place.LocalPosition() + platform::Vector3{step.x, step.y, 0});
    }
    TestSwipe(record);
}

void UiElementSwipeCatcher::OnEndDrag(PointerRecord& record) {
    TestSwipe(record);
    // Takes the selection away from whatever the swipe began on.
    if (_isSwipeCatched) platform::UserInterface::Current().Focus().Select(nullptr);
    ReturnTarget();
}

void UiElementSwipeCatcher::OnPointerUp(PointerRecord& record) {
    TestSwipe(record);
    const auto button = Owner().Get<platform::Button>();
    if (_isSwipeCatched && button && button->IsInteractable())
        Schedule(buttonPause, [lock = button->Lock()]() mutable { lock = {}; });
    ReturnTarget();
}

// Runs after a drag's end, after a release and after a cancel, so it may run twice for one
// gesture; the second time sets the same place. Only x and y were noted, and z becomes 0.
void UiElementSwipeCatcher::ReturnTarget() {
    if (returnToStartPositionOnEnd && targetObjectForMoving)
        targetObjectForMoving->Place().SetLocalPosition(
            {_targetObjectStartPosition.x, _targetObjectStartPosition.y, 0});
}

} // namespace quelt

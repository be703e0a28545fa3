/*
 * Moves the camera and resizes the visible part of the table together, towards a state listed in
 * `cameraPositions`. AnimateCamera finds the state and wraps two tweens, one for the size and one
 * for the place, in one animation.
 */
#include "campaign/tutorial/board/CameraPositionManager.h"

#include "foundation/Errors.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"
#include "platform/world/TableView.h"
#include "uikit/anim/Animations.h"

#include <algorithm>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

const zub::Member stateMembers[] = {Field<&CameraState::position>("position"),
                                    Field<&CameraState::place>("place"), Field<&CameraState::size>("size")};
const zub::Member members[] = {Required(Field<&CameraPositionManager::view>("view")),
                               Field<&CameraPositionManager::cameraPositions>("cameraPositions"),
                               Field<&CameraPositionManager::animationTime>("animationTime")};

} // namespace

const zub::MemberTable CameraState::Members{"CameraState", nullptr, stateMembers};
const zub::MemberTable CameraPositionManager::Members{"CameraPositionManager", &Component::Members, members};

// The search comes first, so an unlisted position throws at the call and no animation is made. If
// a position is listed twice, the first entry counts.
AnimPtr CameraPositionManager::AnimateCamera(CameraPosition position) {
    const auto found = std::ranges::find(cameraPositions, position, &CameraState::position);
    if (found == cameraPositions.end()) throw zub::KeyNotFoundError("The camera does not know this position");
    // The goal is captured as a copy, so later changes to the list do not reach an animation that
    // is already made.
    return DoTweenExtensions::DoTweenToAnim([view = view, seconds = animationTime, goal = *found] {
        const auto size = [](TableView& table) { return table.Size; };
        const auto setSize = [](TableView& table, Vector2 value) { table.Size = value; };
        const TweenOptions gently{.Ease = Ease::InOutCubic};
        Animate(Change(*view, size, setSize, goal.size), seconds, gently);
        // This tween alone is handed back and stands for both, so the two must keep the same
        // duration.
        return Animate(Move(view->Owner(), goal.place), seconds, gently);
    });
}

} // namespace quelt

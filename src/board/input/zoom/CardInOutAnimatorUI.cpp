/*
 * Moves one object along its local x axis, out to a far point or in from one. OnStart takes the
 * resting position once, and both moves are reckoned from it, so no slide should be asked for
 * earlier. Without moveObject neither move happens, and onComplete is not called.
 */
#include "board/input/zoom/CardInOutAnimatorUI.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Transform.h"
#include "platform/core/scene/Tween.h"

namespace quelt {

namespace {

using Animator = CardInOutAnimatorUI;

const zub::Member members[] = {zub::Field<&Animator::moveObject>("moveObject")};
constexpr float OutOfView = 2000;

} // namespace

const zub::MemberTable Animator::Members{"CardInOutAnimatorUI", &Component::Members, members};

void Animator::OnStart() {
    if (moveObject) _basePosition = moveObject->Place().LocalPosition();
}

void Animator::AnimateCardOut(int direction, std::function<void()> onComplete) {
    Slide(_basePosition.x + OutOfView * static_cast<float>(direction), 0.15, std::move(onComplete));
}

void Animator::AnimateCardIn(int direction, std::function<void()> onComplete) {
    if (!moveObject) return;
    // The start lies opposite to the way of travel: direction 1 sets the object 2000 to the left
    // of its base, then slides it right.
    moveObject->Place().SetLocalPosition(_basePosition -
                                         platform::Vector3{OutOfView * static_cast<float>(direction), 0, 0});
    Slide(_basePosition.x, 0.1, std::move(onComplete));
}

void Animator::Slide(float x, double seconds, std::function<void()> onComplete) {
    if (!moveObject) return;
    Animate(MoveLocalAxis(*moveObject, platform::Axis::X, x), seconds,
            {.Ease = platform::Ease::Linear, .OnEnd = std::move(onComplete)});
}

} // namespace quelt

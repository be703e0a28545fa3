#pragma once

#include "uikit/anim/IZubAnim.h"

#include <functional>
#include <string>
#include <vector>

namespace platform {
class Component;
class Object;
class Tween;
} // namespace platform

namespace zub {
class Routine;
}

namespace quelt {

class TransformStruct;
class ZubAnimController;

// Makes animations out of actions, waits and each other:
//
//     helper.Add(Animations::Sequential({
//         Animations::Parallel({drawCard, fadeHint}),
//         Animations::Action([=] { counter->Refresh(); }),
//     }));
namespace Animations {

// Does nothing; one for all.
AnimPtr Empty();
AnimPtr Action(std::function<void()> action);
// Every frame with the share of the time that is over, 0 to 1.
AnimPtr Animate(float seconds, std::function<void(float progress)> action);
// Every frame until it answers true.
AnimPtr Animate(std::function<bool()> tick);
AnimPtr Coroutine(platform::Component& owner, std::function<zub::Routine()> routine);
// Calls the function when its turn comes, and ends when that calls back.
AnimPtr WaitForCallback(std::function<void(std::function<void()> complete)> function);
AnimPtr WaitForSeconds(platform::Component& owner, float seconds);
// The animation is made only when its turn comes.
AnimPtr Defer(std::function<AnimPtr()> factory);
void Add(ZubAnimController& controller, std::function<void()> action);
// Moves the object from where it is now, not from where it will be when the animation starts.
AnimPtr TransformAnim(platform::Object& target, float seconds, const TransformStruct& destination);
AnimPtr Parallel(std::vector<AnimPtr> anims);
AnimPtr Sequential(std::vector<AnimPtr> anims);
AnimPtr Concat(AnimPtr first, AnimPtr second);
AnimPtr DebugLog(AnimPtr anim, std::string description);

} // namespace Animations

namespace DoTweenExtensions {

// The tween is made when its turn comes; the animation ends when it no longer plays.
AnimPtr DoTweenToAnim(std::function<platform::Tween()> makeTween);

} // namespace DoTweenExtensions

} // namespace quelt

/*
 * Builds animations out of functions, waits and other animations. The basic helpers each wrap one
 * class, and the richer ones combine them: a wait is a coroutine, and a tween is an action
 * followed by a check in every frame. What several steps have to share lives behind a shared
 * pointer in their captures.
 */
#include "uikit/anim/Animations.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"
#include "uikit/anim/ActionAnims.h"
#include "uikit/anim/GroupAnims.h"
#include "uikit/anim/TransformStruct.h"
#include "uikit/anim/ZubAnimController.h"

using platform::Handle;
using platform::Object;
using platform::Tween;

namespace quelt {

namespace Animations {

namespace {

zub::Routine sleep(float seconds) {
    co_await zub::Seconds(seconds);
}

} // namespace

AnimPtr Empty() {
    // Made at the first call. One object can serve all callers because its action does nothing and
    // it counts as ended at any time.
    static const AnimPtr empty = Action([] {});
    return empty;
}

AnimPtr Action(std::function<void()> action) {
    return std::make_shared<DelegateAnim>(std::move(action));
}

AnimPtr Animate(float seconds, std::function<void(float)> action) {
    return std::make_shared<TimeActionAnim>(seconds, std::move(action));
}

AnimPtr Animate(std::function<bool()> tick) {
    return std::make_shared<FunctionAnim>(std::move(tick));
}

AnimPtr Coroutine(platform::Component& owner, std::function<zub::Routine()> routine) {
    return std::make_shared<CoroutineAnim>(owner, std::move(routine));
}

AnimPtr WaitForCallback(std::function<void(std::function<void()>)> function) {
    // Shared by the tick function and the callback, so a callback that comes after the animation
    // is gone still has a place to write to.
    struct State {
        bool IsCalled = false;
        bool IsComplete = false;
    };
    return Animate([function = std::move(function), state = std::make_shared<State>()] {
        // The exchange returns the old flag, so only the first tick calls the function. If that
        // calls back at once, the same tick already ends the animation.
        if (!std::exchange(state->IsCalled, true)) function([state] { state->IsComplete = true; });
        return state->IsComplete;
    });
}

AnimPtr WaitForSeconds(platform::Component& owner, float seconds) {
    // The seconds are passed as a parameter, which the coroutine copies into its own frame; it
    // does not depend on this lambda while it waits.
    return Coroutine(owner, [seconds] { return sleep(seconds); });
}

AnimPtr Defer(std::function<AnimPtr()> factory) {
    return std::make_shared<ExecAnim>(std::move(factory));
}

void Add(ZubAnimController& controller, std::function<void()> action) {
    controller.Add(Action(std::move(action)));
}

AnimPtr TransformAnim(Object& target, float seconds, const TransformStruct& destination) {
    TransformStruct start(target.Place());
    // Keeps a handle instead of the reference, since the target may go away before the last tick.
    // The ticks then change nothing, but the animation still takes its full time.
    return Animate(seconds, [target = Handle<Object>(target), start, destination](float progress) {
        if (target) TransformStruct::Lerp(start, destination, progress).SetUnlessHeld(*target);
    });
}

AnimPtr Parallel(std::vector<AnimPtr> anims) {
    return std::make_shared<ParallelAnim>(std::move(anims));
}

AnimPtr Sequential(std::vector<AnimPtr> anims) {
    return std::make_shared<SequentialAnim>(std::move(anims));
}

AnimPtr Concat(AnimPtr first, AnimPtr second) {
    return Sequential({std::move(first), std::move(second)});
}

AnimPtr DebugLog(AnimPtr anim, std::string description) {
    // The messages are steps of the same sequence, so they are logged when their turn comes, not
    // when this is called.
    return Sequential({Action([description] { zub::ZubLogger::Log("Starting " + description); }),
                       std::move(anim),
                       Action([description] { zub::ZubLogger::Log("Ended " + description); })});
}

} // namespace Animations

AnimPtr DoTweenExtensions::DoTweenToAnim(std::function<Tween()> makeTween) {
    // A placeholder that both steps share: the first fills it when its turn comes, and the second
    // asks it in each frame whether it still plays.
    auto tween = std::make_shared<Tween>();
    return Animations::Sequential(
        {Animations::Action([tween, makeTween = std::move(makeTween)] { *tween = makeTween(); }),
         Animations::Animate([tween] { return !tween->IsPlaying(); })});
}

} // namespace quelt

/*
 * Coroutines that resume once a frame: one waits on the game clock, the other repeats an action
 * under its owner.
 */
#include "foundation/FrameHelpers.h"

#include "foundation/Clock.h"

namespace zub {

namespace {

Routine tick(std::function<void()> action) {
    while (true) {
        co_await NextFrame();
        action();
    }
}

} // namespace

Routine CancellableWaitForSeconds(float seconds, std::stop_token cancellation) {
    double exitTime = Clock::Current().Time() + seconds;
    while (exitTime > Clock::Current().Time() && !cancellation.stop_requested()) co_await NextFrame();
    // Runs even for zero seconds or a token already stopped, so the caller always resumes in a
    // later frame.
    co_await NextFrame();
}

void EveryUpdate(RoutineOwner& owner, std::function<void()> tickAction) {
    owner.StartRoutine(tick(std::move(tickAction)));
}

} // namespace zub

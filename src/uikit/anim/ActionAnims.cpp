/*
 * Wraps functions, factories and routines as animations. Those with a factory call it in Start and
 * pass ticks and the end on to what it made, so Start has to come first. Those driven by frames
 * set their end flag in Tick, and Start clears it for another run.
 */
#include "uikit/anim/ActionAnims.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "uikit/anim/AnimClock.h"

using platform::Component;
using platform::Handle;
using platform::Object;

namespace quelt {

AnimPtr OrNothing(AnimPtr anim) {
    if (anim) return anim;
    zub::ZubLogger::LogWarning("There is no animation to play");
    return std::make_shared<DelegateAnim>([] {});
}

DelegateAnim::DelegateAnim(PerformDelegate perform, std::string description)
    : perform(std::move(perform)), description(std::move(description)) {}

void DelegateAnim::CreateDebug(Object& debugObject) {
    debugObject.SetName(description + " DelegateAnim");
}

std::string DelegateAnim::Text() const {
    return "[DelegateAnim: Description=" + description + "]";
}

ExecAnim::ExecAnim(std::function<AnimPtr()> animFunc) : animFunc(std::move(animFunc)) {}

void ExecAnim::Start() {
    // The factory is asked anew at each start. OrNothing keeps the pointer filled, which Tick and
    // IsEnded rely on.
    mInnerAnim = OrNothing(animFunc());
    mInnerAnim->Start();
}

void ExecAnim::CreateDebug(Object& debugObject) {
    // Before the start there is nothing to describe yet.
    if (mInnerAnim) mInnerAnim->CreateDebug(debugObject);
}

SpawnAnim::SpawnAnim(SpawnDelegate dlg, std::string description)
    : dlg(std::move(dlg)), description(std::move(description)) {}

void SpawnAnim::Start() {
    spawn = OrNothing(dlg());
    spawn->Start();
}

void SpawnAnim::CreateDebug(Object& debugObject) {
    debugObject.SetName(description + " SpawnAnim");
}

FunctionAnim::FunctionAnim(std::function<bool()> tickFunc) : mTickFunc(std::move(tickFunc)) {}

void FunctionAnim::Tick() {
    // After the first true the function is not called again until the next Start.
    if (!mEnded) mEnded = mTickFunc();
}

TimeActionAnim::TimeActionAnim(float seconds, std::function<void(float)> action)
    : mAction(std::move(action)), mAnimTime(seconds) {}

void TimeActionAnim::Start() {
    mStartTime = AnimClock::Now();
    mEnded = false;
}

void TimeActionAnim::Tick() {
    // The action runs before the end is marked, so it gets the 1 even when a long frame jumps past
    // the end: 0.5 s ticked at 0.4 s and 0.7 s gives 0.8, then 1.
    float progress = AnimClock::Progress(mStartTime, mAnimTime);
    mAction(progress);
    mEnded = progress >= 1;
}

namespace {

// Waiting for the routine, instead of looking at it, takes even one that ends at once into the next frame.
zub::Routine waitForRoutine(Handle<Component> owner, std::function<zub::Routine()> enumerator) {
    zub::RoutineHandle run = owner->StartRoutine(enumerator());
    co_await run;
}

} // namespace

CoroutineAnim::CoroutineAnim(Component& owner, std::function<zub::Routine()> enumerator)
    : mEnumerator(std::move(enumerator)), owner(owner) {}

void CoroutineAnim::Start() {
    // Handle and function go in by value, so the routine has its own copies after this returns,
    // and the member stays filled for another start.
    mRun = owner->StartRoutine(waitForRoutine(owner, mEnumerator));
}

void CoroutineAnim::CreateDebug(Object& debugObject) {
    debugObject.SetName(" CoroutineAnim");
}

} // namespace quelt

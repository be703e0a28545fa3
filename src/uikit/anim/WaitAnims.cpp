/*
 * Waits by comparing AnimClock with a time to reach. SleepAnim fixes that time in its own Start,
 * while WaitEndAnim counts from the StartTime of a WaitStartAnim it shares, so whatever runs
 * between the two uses up part of the wait.
 */
#include "uikit/anim/WaitAnims.h"

#include "foundation/Format.h"
#include "platform/core/scene/Object.h"
#include "uikit/anim/AnimClock.h"
#include "uikit/anim/SeqAnim.h"

using platform::Object;

namespace quelt {

void SleepAnim::Start() {
    EndTime = AnimClock::Now() + duration;
}

bool SleepAnim::IsEnded() {
    return AnimClock::IsReached(EndTime);
}

void SleepAnim::CreateDebug(Object& debugObject) {
    debugObject.SetName(zub::Format("Sleep {0}", duration));
}

void WaitStartAnim::Start() {
    StartTime = AnimClock::Now();
}

void WaitStartAnim::CreateDebug(Object& debugObject) {
    debugObject.SetName("WaitStart");
}

WaitEndAnim::WaitEndAnim(float seconds, std::shared_ptr<WaitStartAnim> startAnim)
    : duration(seconds), startAnim(std::move(startAnim)) {}

bool WaitEndAnim::IsEnded() {
    // For a wait of 2 seconds, members that take 0.5 leave 1.5 to wait, and members that take 3
    // leave none.
    return AnimClock::IsReached(startAnim->StartTime + duration);
}

void WaitEndAnim::CreateDebug(Object& debugObject) {
    debugObject.SetName(zub::Format("WaitEnd {0}", duration));
}

std::shared_ptr<SeqAnim> WaitAnim::Wait(float seconds, const std::function<void(SeqAnim&)>& addMembers) {
    auto sequence = std::make_shared<SeqAnim>();
    auto start = std::make_shared<WaitStartAnim>();
    // Goes in first, since StartTime is 0 until its Start has run.
    sequence->Add(start);
    addMembers(*sequence);
    sequence->Add(std::make_shared<WaitEndAnim>(seconds, start));
    return sequence;
}

} // namespace quelt

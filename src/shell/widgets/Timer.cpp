/*
 * Calls an action at a fixed rate with the seconds counted so far. The count grows by rate after
 * the call, not by a clock: a rate of 0.5 tells 0, 0.5, 1.
 */
#include "shell/widgets/Timer.h"

namespace quelt {

namespace {

const zub::Member members[] = {
    zub::Field<&Timer::rate>("rate"),
    zub::Field<&Timer::due>("due"),
    platform::Operation<&Timer::SetDue>("SetDue"),
    platform::Operation<&Timer::StartTicking>("StartTicking"),
    platform::Operation<&Timer::Stop>("Stop"),
    platform::Operation<&Timer::ResetTimer>("ResetTimer"),
};

} // namespace

const zub::MemberTable Timer::Members{"Timer", &Component::Members, members};

void Timer::StartTicking() {
    secondsPassed = 0;
    ScheduleEvery<&Timer::TimerTick>(due, rate);
}

void Timer::TimerTick() {
    if (OnTimerTickAction) OnTimerTickAction(secondsPassed);
    secondsPassed += rate;
}

} // namespace quelt

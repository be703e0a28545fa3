/*
 * Holds two timers. BbTimer only shows the seconds and state it is given, while
 * BattleboardTimerManager counts down the time for the move and the main time itself. All changes
 * to its times end in UpdateSeconds, which clamps them, restarts the tick and renews the text.
 */
#include "board/ui/BbTimer.h"

#include "foundation/Clock.h"
#include "foundation/Errors.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Label.h"

#include <algorithm>

namespace quelt {

using platform::Operation;

namespace {

const platform::Color grey{0.5f, 0.5f, 0.5f, 1};
constexpr double TickSeconds = 0.1;
constexpr float MoveSeconds = 180;
// Below these the time for the move is shown, and a warning.
constexpr float WarningSeconds = 60, LongGameSeconds = 180;

double now() {
    return zub::Clock::Current().RealTime();
}

const zub::Member managerMembers[] = {
    Operation<&BattleboardTimerManager::SetStatus>("SetStatus"),
    Operation<&BattleboardTimerManager::ResetMovesSeconds>("ResetMovesSeconds"),
    Operation<&BattleboardTimerManager::SetMainTime>("SetMainTime"),
};

} // namespace

const zub::MemberTable BbTimer::Members{"BbTimer", &TimerFlash::Members, {}};
const zub::MemberTable BattleboardTimerManager::Members{"BattleboardTimerManager", &TimerFlash::Members,
                                                        managerMembers};

void BbTimer::Init() {
    Owner().SetActive(true);
}

void BbTimer::SetTimer(float seconds, TimerState state) {
    timerText->SetText(TimeText(seconds));
    switch (state) {
    case TimerState::Warning:
        return StartWarningAnimation();
    case TimerState::Normal:
    case TimerState::Disabled:
        StopWarningAnimation();
        return ShowColor(state == TimerState::Normal ? platform::White : grey);
    }
    // Reached only by a state that the switch does not handle.
    throw zub::OutOfRangeError("state");
}

void BattleboardTimerManager::SetStatus(bool isActive) {
    // Comes before the reset, which may start the warning again when little main time is left.
    StopWarningAnimation();
    isTicking_ = isActive;
    // Also sets lastTick_ to now, so the time spent inactive is not taken off at the first tick.
    if (isActive) ResetMovesSeconds();
    ShowColor(isTicking_ ? platform::White : grey);
}

void BattleboardTimerManager::ResetMovesSeconds() {
    moveSeconds_ = MoveSeconds;
    UpdateSeconds();
}

void BattleboardTimerManager::SetMainTime(float seconds) {
    mainSeconds_ = seconds;
    UpdateSeconds();
}

void BattleboardTimerManager::OnFrame() {
    const double passed = now() - lastTick_;
    if (!isTicking_ || passed <= TickSeconds) return;
    // Takes off the time that really passed, such as 0.13 seconds, and not a fixed tick, so uneven
    // frames do not slow the countdown.
    moveSeconds_ -= static_cast<float>(passed);
    mainSeconds_ -= static_cast<float>(passed);
    UpdateSeconds();
}

void BattleboardTimerManager::UpdateSeconds() {
    // Has to come before the clamping, after which neither value is below 0.
    if (moveSeconds_ < 0 || mainSeconds_ < 0) isTicking_ = false;
    moveSeconds_ = std::max(0.f, moveSeconds_);
    mainSeconds_ = std::max(0.f, mainSeconds_);
    lastTick_ = now();
    const bool isMoveShort = moveSeconds_ <= WarningSeconds;
    // With 50 seconds for the move and 400 in all it shows 50; with 170 in all it shows 170.
    timerText->SetText(TimeText(isMoveShort && mainSeconds_ > LongGameSeconds ? moveSeconds_ : mainSeconds_));
    if (isTicking_ && (isMoveShort || mainSeconds_ < WarningSeconds)) StartWarningAnimation();
}

} // namespace quelt

/*
 * Checks that DebugTimersController sets the right time on each of four clocks and marks those of
 * the waiting player as off.
 */
#include "board/ui/BbTimer.h"
#include "online/board/DebugTimersController.h"

#include <gtest/gtest.h>

using namespace quelt;

namespace {

struct View : ITimerView {
    std::string Shown;
    void SetTimer(float seconds, TimerState state) override {
        Shown = BbTimer::TimeText(seconds) + (state == TimerState::Disabled ? " off" : "");
    }
};

TEST(DebugTimers, ShowTheTimeForAMoveToo) {
    View mine, theirs, myMove, theirMove;
    DebugTimersController timers(mine, theirs, myMove, theirMove, 1, [] { FAIL(); });
    const auto shown = [&] {
        return mine.Shown + ", " + theirs.Shown + ", " + myMove.Shown + ", " + theirMove.Shown;
    };
    // The local player is number 1, so the second value of each pair is mine: 170 for the move,
    // 700 in all.
    timers.UpdateTimer(100, 170, 600, 700, 5);
    EXPECT_EQ(shown(), "11:40 off, 10:00, 02:50 off, 01:40") << "the first player moves, who sits elsewhere";
    timers.SetPlayerMove(true);
    // Of the 15 seconds, the 5 given above go first, so 700 becomes 690.
    timers.Tick(15);
    EXPECT_EQ(shown(), "11:30, 10:00 off, 02:40, 01:40 off");
}

} // namespace

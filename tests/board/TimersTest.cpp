#include "board/ui/BbTimer.h"
#include "board/ui/TimersController.h"

#include <gmock/gmock.h>

using namespace quelt;

namespace {

struct View : ITimerView {
    std::string Shown;
    void SetTimer(float seconds, TimerState state) override {
        Shown = BbTimer::TimeText(seconds) + (state == TimerState::Warning    ? "!"
                                              : state == TimerState::Disabled ? " off"
                                                                              : "");
    }
};

TEST(Timers, TheScarcerClockIsShown) {
    struct Case {
        float Turn, Game;
        const char* Shown;
    };
    for (const Case& one : {Case{45, 300, "00:45!"},
                            {45, 40, "00:40!"},
                            {90, 600, "10:00"},
                            {90, 125.7f, "02:05"},
                            {60, 60, "01:00"},
                            {0, 200, "00:00!"}}) {
        View mine, theirs;
        TimersController timers(mine, theirs, 0, [] { FAIL(); });
        timers.UpdateTimer(one.Turn, 0, one.Game, 61, 5);
        EXPECT_EQ(mine.Shown, one.Shown);
        EXPECT_EQ(theirs.Shown, "01:01 off");
    }
}

TEST(Timers, OnlyTheOwnTimeRunsOutHere) {
    View mine, theirs;
    int expired = 0;
    TimersController timers(mine, theirs, 1, [&] { ++expired; });
    timers.Tick(100); // before the server has said anything
    timers.UpdateTimer(10, 20, 300, 400, 100);
    timers.Tick(130);
    EXPECT_EQ(expired, 0); // the first player moves, who sits elsewhere
    EXPECT_EQ(theirs.Shown, "00:00!");
    timers.SetPlayerMove(true);
    timers.Tick(149);
    EXPECT_EQ(mine.Shown, "00:01!");
    timers.Tick(150);
    EXPECT_EQ(expired, 0); // at 0 the server has the last word
    timers.Tick(150.5);
    timers.Tick(151);
    EXPECT_EQ(expired, 2);
    timers.UpdateTimer(10, 20, -1, 400, 152);
    EXPECT_EQ(expired, 3);
}

} // namespace

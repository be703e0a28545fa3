/*
 * Checks game time, real time, UTC and stamps on a StepClock, whose time moves when a test calls
 * Step, and then the text forms and day arithmetic of DateTime.
 */
#include "foundation/Clock.h"

#include "foundation/DateFormat.h"
#include "foundation/Errors.h"

#include <gtest/gtest.h>

using namespace zub;

namespace {

TEST(Clock, GameTimeIsScaledAndStandsStillWithinAFrame) {
    StepClock clock;
    clock.Step(0.5);
    clock.SetTimeScale(2);
    EXPECT_DOUBLE_EQ(clock.Time(), 0.5);
    // The scale applies to steps made after it was set: game time is 0.5 + 0.25 * 2 = 1, while
    // real time is 0.5 + 0.25 = 0.75.
    clock.Step(0.25);
    EXPECT_DOUBLE_EQ(clock.Time(), 1);
    EXPECT_DOUBLE_EQ(clock.FrameTime(), 0.5);
    EXPECT_DOUBLE_EQ(clock.RealTime(), 0.75);
    EXPECT_EQ(clock.Frame(), 2);
    // UTC follows real time: 0.75 s still shows second 00, where the game time of 1 s would show
    // 01.
    EXPECT_EQ(clock.UtcNow().ToText(), "01/01/2024 12:00:00");
    clock.Step(1);
    EXPECT_EQ(clock.UtcNow().ToText(), "01/01/2024 12:00:01");
}

TEST(Clock, NoTwoStampsAreTheSame) {
    for (bool isStepped : {false, true}) {
        std::unique_ptr<StepClock> replacement = isStepped ? std::make_unique<StepClock>() : nullptr;
        const Clock& clock = Clock::Current();
        std::int64_t last = clock.NextStamp();
        for (int i = 0; i < 10'000; ++i) {
            std::int64_t next = clock.NextStamp();
            // In the stepped pass nothing calls Step, so stamps must rise even while the clock
            // stands still.
            ASSERT_GT(next, last);
            last = next;
        }
    }
}

TEST(Clock, FollowsAMachineWhoseClockIsSetBack) {
    StepClock clock;
    const std::int64_t stamp = clock.NextStamp();
    EXPECT_EQ(clock.UtcNow().ToText(), "01/01/2024 12:00:00");
    clock.SetUtc(DateTime::Of(2023, 6, 1));
    EXPECT_EQ(clock.UtcNow().ToText(), "06/01/2023 00:00:00");
    // UTC went back by months, yet stamps must go on rising.
    EXPECT_GT(clock.NextStamp(), stamp);
    clock.Step(60);
    EXPECT_EQ(clock.UtcNow().ToText(), "06/01/2023 00:01:00");
}

TEST(DateTime, KeepsItsTextForm) {
    for (const char* text : {"12/31/2024 23:05:00", "02/29/2000 00:00:59", "01/01/0001 00:00:00"})
        EXPECT_EQ(DateTime::Parse(text).ToText(), text);
    EXPECT_EQ(DateTime::Of(1970, 1, 1).Ticks, 621'355'968'000'000'000);
    // A day before March 1, 05:00 is February 29 in a leap year, and Midnight drops the five
    // hours.
    EXPECT_EQ(DateTime::Of(2024, 3, 1, 5).AddDays(-1).Midnight(), DateTime::Of(2024, 2, 29));
    for (const char* text : {"", "12/31/2024", "13/01/2024 00:00:00", "02/30/2024 00:00:00",
                             "1/2/2024 3:4:5 PM", "01/01/2024 24:00:00", "-1/01/2024 00:00:00"})
        EXPECT_THROW(DateTime::Parse(text), FormatError) << text;
    EXPECT_EQ(FormatDate(DateTime::Of(2024, 2, 29, 7, 5, 9), "dddd yyyyMMddHHmmss yyyy-MM-dd_HH-mm-ss"),
              "Thursday 20240229070509 2024-02-29_07-05-09");
}

} // namespace

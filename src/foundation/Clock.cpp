/*
 * Supplies game time, the wall clock and unique stamps, from the machine or from a StepClock put
 * in its place. Both clocks hand the seconds of a new frame to Advance, which scales and smooths
 * them. Real time and the wall clock bypass Advance, so the time scale does not touch them.
 */
#include "foundation/Clock.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <ctime>

namespace zub {

namespace {

// A frame that took very long (a scene was loaded, the computer slept) adds no more than this to game time,
// so that movements do not jump to their end.
constexpr double longestFrame = 1.0 / 3;

class SystemClock : public Clock {
public:
    double RealTime() const override {
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start_).count();
    }

    void NextFrame() override {
        double now = RealTime();
        // Only the step is limited; lastFrame_ still takes the full time, so the rest is dropped
        // and not made up for later. At normal speed, a frame of 2 s adds 1/3 s.
        Advance(std::min(now - lastFrame_, longestFrame));
        lastFrame_ = now;
    }

private:
    DateTime ReadWallClock() const override {
        using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, DateTime::TicksPerSecond>>;
        auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
        return {DateTime::FromUnixSeconds(0).Ticks + std::chrono::duration_cast<Ticks>(sinceEpoch).count()};
    }

    std::int64_t LocalOffsetSeconds(DateTime utc) const override {
        std::time_t seconds = utc.UnixSeconds();
        std::tm local{};
        return localtime_r(&seconds, &local) ? local.tm_gmtoff : 0;
    }

    const std::chrono::steady_clock::time_point start_ = std::chrono::steady_clock::now();
    double lastFrame_ = 0;
};

std::atomic<Clock*> replacement{nullptr};

} // namespace

Clock& Clock::Current() {
    // Never destroyed: threads may still read it while the program ends.
    static Clock& machine = *new SystemClock;
    Clock* other = replacement;
    return other ? *other : machine;
}

DateTime Clock::UtcNow() const {
    return ReadWallClock();
}

std::int64_t Clock::NextStamp() const {
    std::int64_t now = ReadWallClock().Ticks;
    std::int64_t last = lastStamp_;
    std::int64_t stamp;
    // When the wall clock stands still or goes back, the stamp is one more than the last: 100 and
    // a clock at 90 give 101. If another thread was faster, the failed exchange reloads `last` and
    // the stamp is worked out anew.
    do stamp = std::max(now, last + 1);
    while (!lastStamp_.compare_exchange_weak(last, stamp));
    return stamp;
}

DateTime Clock::Now() const {
    return ToLocal(UtcNow());
}

DateTime Clock::ToLocal(DateTime utc) const {
    return {utc.Ticks + LocalOffsetSeconds(utc) * DateTime::TicksPerSecond};
}

void Clock::Advance(double seconds) {
    frameTime_ = seconds * timeScale_;
    time_ += frameTime_;
    // The first frame has nothing to be averaged with. Later ones weigh a fifth: 10 ms so far and
    // a frame of 20 ms give 12 ms.
    smoothFrameTime_ = frame_ == 0 ? frameTime_ : smoothFrameTime_ * 0.8 + frameTime_ * 0.2;
    ++frame_;
}

// Each StepClock puts back the one it replaced, so nested ones must end in the reverse order of
// their making.
StepClock::StepClock(DateTime start) : start_(start), previous_(replacement.exchange(this)) {}
StepClock::~StepClock() {
    replacement = previous_;
}

void StepClock::Step(double seconds) {
    realTime_ += seconds;
    Advance(seconds);
}

void StepClock::SetUtc(DateTime utc) {
    // The wall clock is start_ plus realTime_; taking off the time already passed makes it show
    // `utc` now and leaves RealTime alone.
    start_ = utc.AddSeconds(-realTime_);
}

DateTime StepClock::ReadWallClock() const {
    return start_.AddSeconds(realTime_);
}

} // namespace zub

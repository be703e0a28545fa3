#pragma once

#include "foundation/DateTime.h"

#include <atomic>

namespace zub {

// The program's clock. Game time stands still within a frame, so that everything in a frame agrees on it;
// real time and the wall clock go on. All but the wall clock belongs to the main thread.
class Clock {
public:
    virtual ~Clock() = default;

    // The machine's clock, or the StepClock that a test has put in its place.
    static Clock& Current();

    // Seconds of game time since the start, scaled.
    double Time() const { return time_; }
    // How much game time this frame has added.
    double FrameTime() const { return frameTime_; }
    // FrameTime without its jitter: for speeds that a player would see jump.
    double SmoothFrameTime() const { return smoothFrameTime_; }
    // Frames since the start.
    std::int64_t Frame() const { return frame_; }
    // 1 is normal speed, 0 stops game time.
    double TimeScale() const { return timeScale_; }
    void SetTimeScale(double scale) { timeScale_ = scale; }

    // Seconds since the start as the player feels them, also within a frame.
    virtual double RealTime() const = 0;

    // The wall clock, from any thread. It jumps when the machine's clock is set.
    DateTime UtcNow() const;
    DateTime Now() const;
    // Any moment of UTC in the machine's time zone, as its clocks show it then.
    DateTime ToLocal(DateTime utc) const;
    // Tells which of two changes came later, and seeds random numbers: no two calls give the same, later ones
    // give more, whatever the wall clock does. From any thread.
    std::int64_t NextStamp() const;

    // Begins a frame; the frame loop calls it before anything else.
    virtual void NextFrame() = 0;

protected:
    void Advance(double seconds);

private:
    virtual DateTime ReadWallClock() const = 0;
    virtual std::int64_t LocalOffsetSeconds(DateTime utc) const = 0;

    double time_ = 0;
    double frameTime_ = 0;
    double smoothFrameTime_ = 0;
    double timeScale_ = 1;
    std::int64_t frame_ = 0;
    mutable std::atomic<std::int64_t> lastStamp_{0};
};

// A clock that moves only when told to. While it lives it is the program's clock: make one at the head of a
// test, or for a run whose pictures must not depend on the machine's speed. Its local time is UTC.
class StepClock : public Clock {
public:
    explicit StepClock(DateTime start = DateTime::Of(2024, 1, 1, 12));
    ~StepClock() override;
    StepClock(const StepClock&) = delete;
    StepClock& operator=(const StepClock&) = delete;

    // Begins a frame that comes this much later.
    void Step(double seconds);
    // How long the frames take that a frame loop begins by itself; 1/60 s at first.
    void SetFrameLength(double seconds) { frameLength_ = seconds; }
    // Puts the wall clock to another moment.
    void SetUtc(DateTime utc);

    double RealTime() const override { return realTime_; }
    void NextFrame() override { Step(frameLength_); }

private:
    DateTime ReadWallClock() const override;
    std::int64_t LocalOffsetSeconds(DateTime) const override { return 0; }

    DateTime start_;
    double realTime_ = 0;
    double frameLength_ = 1.0 / 60;
    Clock* previous_;
};

} // namespace zub

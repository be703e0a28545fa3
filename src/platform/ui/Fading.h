#pragma once

#include "foundation/Clock.h"
#include "platform/core/scene/Color.h"
#include "platform/core/scene/Geometry.h"

namespace platform {

// A value that glides to each new one instead of jumping. It follows real time, so that controls answer also
// while game time stands still, and needs no steps: whoever draws asks for it.
template <class Value>
class Fading {
public:
    Fading() = default;
    explicit Fading(Value value) : from_(value), to_(value) {}

    // With 0 seconds it jumps.
    void GoTo(Value value, float seconds) {
        from_ = Now();
        to_ = value;
        begin_ = zub::Clock::Current().RealTime();
        seconds_ = seconds;
    }
    Value Goal() const { return to_; }
    Value Now() const {
        if (seconds_ <= 0) return to_;
        float share = float(zub::Clock::Current().RealTime() - begin_) / seconds_;
        if (share >= 1) return to_;
        // Fast at first: the eye sees at once that something happens.
        return Blend(from_, to_, share <= 0 ? 0 : share * (2 - share));
    }

private:
    Value from_{};
    Value to_{};
    double begin_ = 0;
    float seconds_ = 0;
};

} // namespace platform

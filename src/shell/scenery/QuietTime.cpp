#include "shell/scenery/QuietTime.h"

#include "foundation/Clock.h"

#include <algorithm>
#include <cmath>

namespace quelt {

namespace {

constexpr double StepsEachSecond = 24;
constexpr double SecondsAwake = 60;
constexpr double SecondsToRest = 4;

struct State {
    std::int64_t Frame = -1;
    double Time = 0;
    double LastStir = 0;
};
State state;

} // namespace

double QuietTime::Now() {
    const zub::Clock& clock = zub::Clock::Current();
    if (state.Frame != clock.Frame()) {
        state.Frame = clock.Frame();
        const double alone = clock.RealTime() - state.LastStir - SecondsAwake;
        state.Time += clock.FrameTime() * std::clamp(1 - alone / SecondsToRest, 0., 1.);
    }
    return std::floor(state.Time * StepsEachSecond) / StepsEachSecond;
}

void QuietTime::Stir() {
    state.LastStir = zub::Clock::Current().RealTime();
}

} // namespace quelt

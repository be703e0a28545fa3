#include "shell/scenery/QuietTime.h"

#include "foundation/Clock.h"
#include "platform/core/Quality.h"

#include <algorithm>
#include <cmath>

namespace quelt {

namespace {

constexpr double StepsEachSecond = 24;
// By quality. All of them fall on steps of the others, so that nothing is painted twice.
constexpr double SkySteps[] = {0, 6, 12};
constexpr double SecondsAwake = 60;
constexpr double SecondsToRest = 4;

struct State {
    std::int64_t Frame = -1;
    double Time = 0;
    double LastStir = 0;
};
State state;

// Goes on once in each frame.
double currentTime() {
    const zub::Clock& clock = zub::Clock::Current();
    if (state.Frame != clock.Frame()) {
        state.Frame = clock.Frame();
        const double alone = clock.RealTime() - state.LastStir - SecondsAwake;
        state.Time += clock.FrameTime() * std::clamp(1 - alone / SecondsToRest, 0., 1.);
    }
    return state.Time;
}

double inSteps(double time, double eachSecond) {
    return eachSecond == 0 ? 0 : std::floor(time * eachSecond) / eachSecond;
}

} // namespace

double QuietTime::Now() {
    return inSteps(currentTime(), StepsEachSecond);
}

double QuietTime::OfSky() {
    return inSteps(currentTime(), SkySteps[platform::Quality::Level()]);
}

void QuietTime::Stir() {
    state.LastStir = zub::Clock::Current().RealTime();
}

} // namespace quelt

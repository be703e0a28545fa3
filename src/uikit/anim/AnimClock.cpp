/*
 * Measures game time with a tolerance that makes IsReached true a little early and IsPast true a
 * little late.
 */
#include "uikit/anim/AnimClock.h"

#include "foundation/Clock.h"

#include <algorithm>

namespace quelt::AnimClock {

namespace {

constexpr double tolerance = 1e-6;

} // namespace

double Now() {
    return zub::Clock::Current().Time();
}

bool IsReached(double time) {
    return Now() + tolerance >= time;
}

bool IsPast(double time) {
    return Now() - tolerance > time;
}

float Progress(double start, double seconds) {
    if (seconds <= 0 || IsReached(start + seconds)) return 1;
    // A start that still lies ahead counts as 0, not as negative progress.
    return static_cast<float>(std::max(0.0, (Now() - start) / seconds));
}

} // namespace quelt::AnimClock

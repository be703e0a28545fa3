/*
 * Compares each click with the last one that counted, by object and by real time.
 */
#include "uikit/input/DoubleClick.h"

#include "foundation/Clock.h"

namespace quelt {

namespace {

constexpr double Seconds = 0.35;

} // namespace

bool DoubleClick::EndsWith(const platform::Handle<platform::Object>& clicked) {
    const double now = zub::Clock::Current().RealTime();
    // The stored time is not renewed here, so clicks on one object at 10.0, 10.2 and 10.4 s give
    // false, true, false.
    if (clicked == clicked_ && now - time_ < Seconds) return true;
    clicked_ = clicked;
    time_ = now;
    return false;
}

} // namespace quelt

#include "uikit/input/DoubleClick.h"

#include "foundation/Clock.h"

#include <utility>

namespace quelt {

namespace {

constexpr double Seconds = 0.35;

} // namespace

bool DoubleClick::EndsWith(const platform::Handle<platform::Object>& clicked) {
    const double now = zub::Clock::Current().RealTime();
    const bool isSoon = now - std::exchange(time_, now) < Seconds;
    return std::exchange(clicked_, clicked) == clicked && isSoon;
}

} // namespace quelt

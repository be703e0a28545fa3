/*
 * Reads values off keyed curves, makes smooth noise and folds growing numbers back into a range. A
 * curve blends between the two keys around the asked time. Noise blends the slopes of the four
 * grid points around a place; their directions come from one number table, stirred at first use
 * and then kept.
 */
#include "platform/core/scene/Curve.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <numeric>

namespace platform {

namespace {

// The numbers 0 to 255 in a fixed, well stirred order.
std::array<std::uint8_t, 256> stirred() {
    std::array<std::uint8_t, 256> numbers{};
    std::iota(numbers.begin(), numbers.end(), std::uint8_t{0});
    // The fixed start gives the same noise in every run.
    std::uint32_t state = 12345;
    for (std::size_t i = 255; i > 0; --i) {
        state = state * 1664525u + 1013904223u;
        // Swaps only with places up to i, so each number stays in the table exactly once.
        std::swap(numbers[i], numbers[(state >> 16) % (i + 1)]);
    }
    return numbers;
}

// The slope at a grid point, one of eight directions, applied to the way from there.
float slopeAt(int x, int y, float dx, float dy) {
    static const std::array<std::uint8_t, 256> numbers = stirred();
    constexpr float d = 0.70710678f;
    constexpr float directions[8][2] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}, {d, d}, {-d, d}, {d, -d}, {-d, -d}};
    // The masks also wrap negative coordinates, so the pattern repeats every 256 units along both
    // axes.
    const float* direction = directions[numbers[(numbers[x & 255] + y) & 255] & 7];
    return direction[0] * dx + direction[1] * dy;
}

float smooth(float t) {
    return t * t * t * (t * (t * 6 - 15) + 10);
}

} // namespace

Curve Curve::Linear(float fromTime, float fromValue, float toTime, float toValue) {
    // With equal times the slope would divide by zero; At then jumps from one value to the other.
    float slope = toTime == fromTime ? 0 : (toValue - fromValue) / (toTime - fromTime);
    return {{{fromTime, fromValue, slope, slope}, {toTime, toValue, slope, slope}}};
}

Curve Curve::EaseInOut(float fromTime, float fromValue, float toTime, float toValue) {
    return {{{fromTime, fromValue, 0, 0}, {toTime, toValue, 0, 0}}};
}

float Curve::At(float time) const {
    if (Keys.empty()) return 0;
    if (time <= Keys.front().Time) return Keys.front().Value;
    if (time >= Keys.back().Time) return Keys.back().Value;
    // The first key later than `time`. The checks above ensure that it exists and has one before
    // it, and `length` is above 0 even when keys share a time.
    auto next = std::upper_bound(Keys.begin(), Keys.end(), time,
                                 [](float t, const Key& key) { return t < key.Time; });
    const Key& to = *next;
    const Key& from = *(next - 1);
    float length = to.Time - from.Time;
    float t = (time - from.Time) / length;
    float t2 = t * t, t3 = t2 * t;
    // Cubic Hermite blend; tangents are per unit of time, hence `length`. Linear(0, 0, 2, 10) at 1
    // gives 0 + 1.25 + 5 - 1.25 = 5.
    return (2 * t3 - 3 * t2 + 1) * from.Value + (t3 - 2 * t2 + t) * from.OutTangent * length +
           (3 * t2 - 2 * t3) * to.Value + (t3 - t2) * to.InTangent * length;
}

float Noise(float x, float y) {
    int column = static_cast<int>(std::floor(x)), row = static_cast<int>(std::floor(y));
    float dx = x - std::floor(x), dy = y - std::floor(y);
    float across = smooth(dx), up = smooth(dy);
    float below = std::lerp(slopeAt(column, row, dx, dy), slopeAt(column + 1, row, dx - 1, dy), across);
    float above =
        std::lerp(slopeAt(column, row + 1, dx, dy - 1), slopeAt(column + 1, row + 1, dx - 1, dy - 1), across);
    // Slopes that all point to the middle of a cell give 0.7071 there, and 0.5 + 0.7071 * 0.7071 =
    // 1. Whole coordinates give 0.5.
    return std::clamp(0.5f + std::lerp(below, above, up) * 0.70710678f, 0.0f, 1.0f);
}

float PingPong(float t, float length) {
    // For length 2, t = 3 gives 2 - |3 - 2| = 1, on the way back.
    return length - std::abs(Repeat(t, length * 2) - length);
}

float Repeat(float t, float length) {
    if (length <= 0) return 0;
    // Repeat(-1, 3) is -1 + 3 = 2. Rounding can carry the difference just outside the range, hence
    // the clamp.
    return std::clamp(t - std::floor(t / length) * length, 0.0f, length);
}

} // namespace platform

#pragma once

#include "foundation/Errors.h"

#include <cstdint>
#include <utility>
#include <vector>

namespace zub {

// A generator that never changes: a draw hands its value to the callback and returns the generator for the
// next draw. For picks that only this player sees; games use ZubRandom.
class ImmutableRandom {
public:
    // Seeded from the clock.
    ImmutableRandom();
    explicit ImmutableRandom(std::int64_t seed) : Seed(seed) {}

    const std::int64_t Seed;

    static std::int64_t NextSeed(std::int64_t seed);
    // The draw that belongs to a seed, never negative.
    static int toint(std::int64_t seed);

    template <class Callback>
    ImmutableRandom NextInt(Callback&& callback) const {
        const ImmutableRandom next(NextSeed(Seed));
        callback(toint(next.Seed));
        return next;
    }
    // 0 to max - 1. A maximum of 1 leaves nothing to draw and returns this generator.
    template <class Callback>
    ImmutableRandom NextInt(int max, Callback&& callback) const {
        if (max <= 0) ThrowBadMax(max);
        if (max == 1) {
            callback(0);
            return *this;
        }
        return NextInt([&](int value) { callback(value % max); });
    }
    // min to max - 1.
    template <class Callback>
    ImmutableRandom NextInt(int min, int max, Callback&& callback) const {
        const std::int64_t span = static_cast<std::int64_t>(max) - min;
        if (span <= 0 || span > INT32_MAX) ThrowBadRange(min, max);
        return NextInt(static_cast<int>(span), [&](int value) { callback(value + min); });
    }

private:
    [[noreturn]] static void ThrowBadMax(int max);
    [[noreturn]] static void ThrowBadRange(int min, int max);
};

namespace ImmutableRandomExtensions {

// Gives the callback a shuffled copy of the list; the list itself when there is nothing to shuffle.
template <class T, class Callback>
ImmutableRandom Shuffle(const ImmutableRandom& random, const std::vector<T>& list, Callback&& callback) {
    const int count = static_cast<int>(list.size());
    if (count <= 1) {
        callback(list);
        return random;
    }
    std::vector<T> shuffled = list;
    std::int64_t seed = random.Seed;
    for (int i = 0; i < count - 1; ++i)
        seed =
            ImmutableRandom(seed).NextInt(i, count, [&](int j) { std::swap(shuffled[i], shuffled[j]); }).Seed;
    callback(std::as_const(shuffled));
    return ImmutableRandom(seed);
}

// Gives the callback one element of the list.
template <class T, class Callback>
ImmutableRandom Select(const ImmutableRandom& random, const std::vector<T>& list, Callback&& callback) {
    if (list.empty()) throw InvalidOperationError("Sequence contains no elements");
    return random.NextInt(0, static_cast<int>(list.size()), [&](int index) { callback(list[index]); });
}

} // namespace ImmutableRandomExtensions

} // namespace zub

/*
 * A linear congruential generator: NextInt advances Seed, and Range and Rangef each scale one such
 * draw.
 */
#include "foundation/ZubRandom.h"

#include "foundation/Clock.h"
#include "foundation/Errors.h"

#include <cstdint>

namespace zub {

int ZubRandom::GenerateRandomSeed() {
    return static_cast<std::int32_t>(Clock::Current().NextStamp());
}

int ZubRandom::NextInt() {
    // Unsigned arithmetic wraps, where signed overflow would be undefined. Seed 0 gives state
    // 2531011 and the result 38.
    std::uint32_t state = static_cast<std::uint32_t>(Seed) * 214013u + 2531011u;
    Seed = static_cast<std::int32_t>(state);
    return static_cast<int>(state >> 16 & 0x7FFF);
}

int ZubRandom::Range(int max) {
    if (max < 1 || max > 32767) throw ArgumentError("Invalid max parameter");
    return NextInt() % max;
}

float ZubRandom::Rangef() {
    return static_cast<float>(NextInt()) * (1.0f / 32767.0f);
}

} // namespace zub

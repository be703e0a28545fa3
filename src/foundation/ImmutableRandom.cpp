/*
 * The out-of-line part of a generator whose whole state is one 64-bit seed: each step derives the
 * next seed, and the draw is read from that seed's upper half.
 */
#include "foundation/ImmutableRandom.h"

#include "foundation/Clock.h"
#include "foundation/Format.h"

#include <cstdlib>

namespace zub {

ImmutableRandom::ImmutableRandom() : Seed(Clock::Current().NextStamp()) {}

std::int64_t ImmutableRandom::NextSeed(std::int64_t seed) {
    // Multiplied unsigned, because overflow must wrap and signed overflow would be undefined.
    return static_cast<std::int64_t>(static_cast<std::uint64_t>(seed) * 0x27BB2EE687B0B0FDu + 0xB504F32Du);
}

int ImmutableRandom::toint(std::int64_t seed) {
    // The smallest number has no positive counterpart of 32 bits: it gives 0.
    return static_cast<int>(std::abs(seed >> 32) & INT32_MAX);
}

void ImmutableRandom::ThrowBadMax(int max) {
    throw ArgumentError(Format("max={0}", max));
}
void ImmutableRandom::ThrowBadRange(int min, int max) {
    throw ArgumentError(Format("Min={0} Max={1}", min, max));
}

} // namespace zub

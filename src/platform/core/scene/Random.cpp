/*
 * Draws numbers and points from one shared generator, seeded from random_device at first use.
 */
#include "platform/core/scene/Random.h"

#include <random>

namespace platform {

namespace {

std::mt19937_64& generator() {
    static std::mt19937_64 generator(std::random_device{}());
    return generator;
}

} // namespace

int Random::Range(int low, int high) {
    if (high <= low) return low;
    // The distribution includes both ends, hence high - 1: Range(0, 3) gives 0, 1 or 2.
    return std::uniform_int_distribution<int>(low, high - 1)(generator());
}

float Random::Range(float low, float high) {
    if (high <= low) return low;
    return std::uniform_real_distribution<float>(low, high)(generator());
}

Vector3 Random::InUnitSphere() {
    while (true) {
        Vector3 point{Range(-1.0f, 1.0f), Range(-1.0f, 1.0f), Range(-1.0f, 1.0f)};
        // Points in the cube's corners are drawn again, so the ball is filled evenly.
        if (Dot(point, point) <= 1) return point;
    }
}

void Random::Seed(std::uint64_t seed) {
    generator().seed(seed);
}

} // namespace platform

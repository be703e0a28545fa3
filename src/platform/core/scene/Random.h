#pragma once

#include "platform/core/scene/Geometry.h"

#include <cstdint>

namespace platform {

// Ordinary chance for what the eye sees: jitter, particles, the choice of a track. It begins differently in
// every run and has nothing to do with the random numbers that decide games. Main thread only.
class Random {
public:
    // At least low, below high; low when there is nothing between them.
    static int Range(int low, int high);
    static float Range(float low, float high);
    static Vector3 InUnitSphere();
    // For runs that must look alike.
    static void Seed(std::uint64_t seed);
};

} // namespace platform

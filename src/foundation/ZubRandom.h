#pragma once

namespace zub {

// The generator behind everything whose result must be the same here and on the game server. Its seed is its
// whole state: a generator made from a stored seed goes on exactly where the stored one stood.
class ZubRandom {
public:
    // Seeded from the clock.
    ZubRandom() : Seed(GenerateRandomSeed()) {}
    explicit ZubRandom(int seed) : Seed(seed) {}
    static int GenerateRandomSeed();

    int Seed;

    // 0 to 32767.
    int NextInt();
    // 0 to max - 1. Throws an ArgumentError, without a draw, unless max is 1 to 32767.
    int Range(int max);
    // 0 to 1, both included.
    float Rangef();
};

} // namespace zub

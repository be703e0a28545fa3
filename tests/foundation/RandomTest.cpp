/*
 * Checks two generators with fixed seeds, so every expected number is repeatable. ZubRandom
 * changes its own Seed with each draw, while ImmutableRandom stays as it is, passes the drawn
 * value to a callback and returns the next generator. The shuffles and selections are built on
 * these draws. How many draws a call uses matters as much as its result, because one draw more or
 * less shifts everything that follows.
 */
#include "foundation/Errors.h"
#include "foundation/ImmutableRandom.h"
#include "foundation/ListExtensions.h"
#include "foundation/ZubRandom.h"

#include <gmock/gmock.h>

using namespace zub;
using testing::ElementsAre;

namespace {

// Takes the generator by reference, so a second call goes on where the first ended.
std::vector<int> draw(ZubRandom& random, int count) {
    std::vector<int> values;
    while (count-- > 0) values.push_back(random.NextInt());
    return values;
}

TEST(ZubRandom, DrawsTheServersSequence) {
    ZubRandom zero(0), one(1);
    EXPECT_THAT(draw(zero, 5), ElementsAre(38, 7719, 21238, 2437, 8855));
    EXPECT_EQ(zero.Seed, -1567142793);
    EXPECT_THAT(draw(one, 5), ElementsAre(41, 18467, 6334, 26500, 19169));

    // Seed is the whole state: a generator made from it continues the sequence after five draws.
    ZubRandom stored(zero.Seed);
    EXPECT_EQ(draw(stored, 3), draw(zero, 3));
}

TEST(ZubRandom, RangeStepsAlsoForOneAndRefusesWithoutAStep) {
    ZubRandom random(0);
    // Only 0 is possible, yet the call uses up the first value, 38. The next one therefore gets
    // 7719 % 100 = 19.
    EXPECT_EQ(random.Range(1), 0);
    EXPECT_EQ(random.Range(100), 19); // the second value, 7719
    const int seed = random.Seed;
    for (int max : {0, -5, 32768}) {
        try {
            random.Range(max);
            ADD_FAILURE() << max;
        } catch (const ArgumentError& error) {
            EXPECT_EQ(error.Message(), "Invalid max parameter");
        }
    }
    // The refused calls drew nothing, so the next value is the third, 21238. As 32767 is the
    // largest max allowed, the remainder leaves it whole.
    EXPECT_EQ(random.Seed, seed);
    EXPECT_EQ(random.Range(32767), 21238);
}

TEST(ZubRandom, RangefReachesBothEnds) {
    // Seeds whose next value is 0 and 32767.
    int zeros = 0, ones = 0;
    for (int seed = 0; seed < 300'000; ++seed) {
        // Two generators with the same seed make NextInt and Rangef use the same value: 0 has to
        // give 0.0 and 32767 exactly 1.0.
        const int value = ZubRandom(seed).NextInt();
        const float fraction = ZubRandom(seed).Rangef();
        zeros += value == 0 && fraction == 0.0f;
        ones += value == 32767 && fraction == 1.0f;
        ASSERT_TRUE(fraction >= 0 && fraction <= 1);
    }
    EXPECT_GT(zeros, 0);
    EXPECT_GT(ones, 0);
}

TEST(ShuffleList, DrawsFromTheEnd) {
    // With seed 0: 38 % 3 = 2 leaves the last element, 7719 % 2 = 1 leaves the second.
    std::vector<char> list{'a', 'b', 'c'};
    // Three elements take two draws, and the second shuffle goes on with the third value of the
    // same generator.
    ZubRandom random(0);
    EXPECT_THAT(ShuffleList(list, random), ElementsAre('a', 'b', 'c'));
    // Then 21238 % 3 = 1 swaps b and c, 2437 % 2 = 1 leaves the rest.
    EXPECT_THAT(ShuffleList(list, random), ElementsAre('a', 'c', 'b'));

    std::vector<char> single{'a'};
    // A single element needs no draw, so the seed must stay.
    const int seed = random.Seed;
    ShuffleList(single, random);
    EXPECT_EQ(random.Seed, seed);
}

TEST(ImmutableRandom, HandsOnTheNextGenerator) {
    const ImmutableRandom first(1);
    EXPECT_EQ(ImmutableRandom::NextSeed(1), 0x27BB2EE73CB5A42A);
    int value = -1;
    const ImmutableRandom second = first.NextInt([&](int drawn) { value = drawn; });
    // The drawn number is the upper half of the new 64-bit seed.
    EXPECT_EQ(value, 0x27BB2EE7);
    EXPECT_EQ(first.Seed, 1);
    EXPECT_EQ(second.Seed, 0x27BB2EE73CB5A42A);

    // Unlike ZubRandom::Range(1), this returns the seed unchanged, as there is nothing to draw.
    EXPECT_EQ(first.NextInt(1, [&](int drawn) { value = drawn; }).Seed, 1);
    EXPECT_EQ(value, 0);
    EXPECT_EQ(ImmutableRandom::toint(std::int64_t{-5} << 32), 5);
    // The upper half is then the smallest int, whose positive counterpart doesn't fit into an int;
    // the result still must not be negative.
    EXPECT_GE(ImmutableRandom::toint(INT64_MIN), 0);
}

TEST(ImmutableRandom, StaysInItsRange) {
    const auto ignore = [](int) {};
    std::int64_t seed = 7;
    std::vector<int> counts(10);
    // Each pass starts from the seed the last one returned. The upper bound is excluded, so 3 to 6
    // share 1000 draws, about 250 each; counts.at would throw for a value outside 0 to 9.
    for (int i = 0; i < 1000; ++i)
        seed = ImmutableRandom(seed).NextInt(3, 7, [&](int value) { ++counts.at(value); }).Seed;
    EXPECT_THAT(counts, ElementsAre(0, 0, 0, testing::Gt(150), testing::Gt(150), testing::Gt(150),
                                    testing::Gt(150), 0, 0, 0));
    try {
        ImmutableRandom(1).NextInt(0, ignore);
        ADD_FAILURE();
    } catch (const ArgumentError& error) {
        EXPECT_EQ(error.Message(), "max=0");
    }
    try {
        // With equal bounds the range is empty, as the upper one is excluded.
        ImmutableRandom(1).NextInt(4, 4, ignore);
        ADD_FAILURE();
    } catch (const ArgumentError& error) {
        EXPECT_EQ(error.Message(), "Min=4 Max=4");
    }
}

TEST(ImmutableRandom, ShufflesACopy) {
    const std::vector<int> list{1, 2, 3, 4, 5, 6};
    std::vector<int> shuffled;
    const ImmutableRandom next = ImmutableRandomExtensions::Shuffle(
        ImmutableRandom(3), list, [&](const auto& result) { shuffled = result; });
    EXPECT_THAT(shuffled, testing::UnorderedElementsAreArray(list));
    EXPECT_NE(shuffled, list);
    EXPECT_NE(next.Seed, 3);

    int picked = 0;
    ImmutableRandomExtensions::Select(next, list, [&](int element) { picked = element; });
    EXPECT_THAT(list, testing::Contains(picked));
    const std::vector<int> single{9};
    // Choosing from one element draws nothing, so the generator comes back with the same seed.
    EXPECT_EQ(ImmutableRandomExtensions::Select(next, single, [&](int element) { picked = element; }).Seed,
              next.Seed);
    EXPECT_EQ(picked, 9);
}

} // namespace

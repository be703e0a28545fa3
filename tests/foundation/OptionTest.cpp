/*
 * Checks how Option, Exceptional and Lazy deal with missing values. Option drops null pointers and
 * skips the rest of a chain once a value is absent. Exceptional carries a caught exception through
 * a chain in the same way and can be turned into an Option. Lazy::Init makes a value only where
 * there is none yet.
 */
#include "foundation/Option.h"
#include "foundation/Exceptional.h"
#include "foundation/Lazy.h"

#include <gtest/gtest.h>

using namespace zub;

namespace {

using Text = std::shared_ptr<std::string>;

TEST(Option, NullIsAbsentAndZeroIsNot) {
    EXPECT_TRUE(Some(Text()).IsNone());
    EXPECT_EQ(Some(0).Value(), 0);
    // A function that returns null ends in None too, not in a Some that holds null.
    EXPECT_TRUE(Some(5).Select([](int) { return Text(); }).IsNone());
    EXPECT_EQ(Some(5).ToString(), "Some 5");
    EXPECT_EQ(Option<int>::None().ToString(), "None");
    try {
        Option<int>().Value();
        ADD_FAILURE();
    } catch (const InvalidProgramError& error) {
        EXPECT_EQ(error.Message(), "No value");
    }
}

TEST(Option, ChainsEndWithTheFirstAbsentValue) {
    const auto half = [](int value) { return value % 2 == 0 ? Some(value / 2) : Option<int>(); };
    const auto sum = [](int a, int b) { return a + b; };
    // 8 becomes 4, then 2. Below, 6 becomes 3, which is odd and ends the chain.
    EXPECT_EQ(Some(8).Bind(half).Bind(half).Value(), 2);
    EXPECT_TRUE(Some(6).Bind(half).Bind(half).IsNone());
    // SelectMany gives sum the first value and the one half made of it: 8 + 4 = 12.
    EXPECT_EQ(Some(8).SelectMany(half, sum).Value(), 12);
    EXPECT_TRUE(Some(7).SelectMany(half, sum).IsNone());

    EXPECT_EQ(Some(7).Bind(half).BindNone([] { return Some(1); }).Value(), 1);
    EXPECT_EQ(Some(7).Bind(half).MatchNone([] { return -1; }), -1);
    EXPECT_EQ(Some(8).Match([](int value) { return value; }, [] { return 0; }), 8);
    EXPECT_EQ(Some(8).ToEnumerable(), std::vector{8});
    EXPECT_TRUE(Option<int>().ToEnumerable().empty());
}

TEST(Exceptional, KeepsTheVeryFailure) {
    const auto failed = Exceptional<int>::From([]() -> int { throw KeyNotFoundError("first"); });
    bool called = false;
    // Neither function may run after a failure; the comma expression records a call and still
    // returns the value.
    const auto later = failed.Select([&](int value) { return called = true, value; }).Bind([](int value) {
        return Exceptional<std::string>::With(std::to_string(value));
    });
    EXPECT_FALSE(called);
    // Equal exception pointers refer to the same exception object, so this asks for more than an
    // equal type or message.
    EXPECT_EQ(later.Exception(), failed.Exception());
    EXPECT_THROW(later.Value(), KeyNotFoundError);
    EXPECT_TRUE(later.ToOption().IsNone());
    EXPECT_EQ(MessageOf(Exceptional<int>::Uninitialized().Exception()), "Uninitialized Exceptional");
}

TEST(Exceptional, CatchesOnlyInFrom) {
    const auto good = Exceptional<int>::With(3);
    EXPECT_THROW(good.Exception(), InvalidOperationError);
    // Only From turns a throw into a failed Exceptional; what Select's function throws reaches the
    // caller.
    EXPECT_THROW(good.Select([](int) -> int { throw FormatError("escapes"); }), FormatError);
    EXPECT_EQ(good.Match([](int value) { return value; }, [](std::exception_ptr) { return 0; }), 3);
    // For Exceptional null is a good value; it gets lost only on the way to an Option.
    EXPECT_FALSE(Exceptional<Text>::With(nullptr).IsException());
    EXPECT_TRUE(Exceptional<Text>::With(nullptr).ToOption().IsNone());
}

TEST(Lazy, AsksOnlyForWhatIsNull) {
    int made = 0;
    const auto make = [&] { return std::make_shared<std::string>(std::to_string(++made)); };
    Text field;
    field = Lazy::Init(field, make);
    // The field is set by now, so make must not run again; otherwise the text would be 2.
    field = Lazy::Init(field, make);
    EXPECT_EQ(*field, "1");
}

} // namespace

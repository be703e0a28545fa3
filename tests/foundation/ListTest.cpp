/*
 * Checks the helpers for plain vectors, the combinations, the immutable containers and ShortList.
 * The vector helpers either read a list or change it in place, so their tests follow one list
 * through a chain of calls. The immutable containers return a changed container and must leave the
 * one they were called on as it was; a call that changes nothing hands back the same contents,
 * which IsSameAs shows. ShortList is tested with shared pointers, whose use count reveals lost or
 * leaked elements.
 */
#include "foundation/Combinations.h"
#include "foundation/ImmutableList.h"
#include "foundation/ImmutableMap.h"
#include "foundation/ImmutableQueue.h"
#include "foundation/ListExtensions.h"
#include "foundation/ShortList.h"

#include <cmath>
#include <gmock/gmock.h>

using namespace zub;
using testing::ElementsAre;

namespace {

struct Card {
    char Name;
    double Cost;
};
constexpr auto cost = [](const Card& card) { return card.Cost; };

TEST(ListExtensions, TiesGoToTheFirst) {
    const std::vector<Card> cards{{'a', 5}, {'b', NAN}, {'c', 7}, {'d', 2}, {'e', 7}, {'f', 2}};
    // Both c and e cost 7, and c comes first.
    EXPECT_EQ(MaxBy(cards, cost).Name, 'c');
    EXPECT_EQ(MinBy(cards, cost).Name, 'b'); // no number is less than any
    // With the order reversed the greatest is the smallest cost: d and f tie at 2 and d comes
    // first. The NAN of b can't win, since comparing it with greater is false.
    EXPECT_EQ(MaxBy(cards, cost, std::greater<>()).Name, 'd');
    // An empty list has no element to return, so MaxBy throws, while MaxByOrDefault answers with a
    // null pointer.
    EXPECT_THROW(MaxBy(std::vector<Card>(), cost), InvalidOperationError);
    EXPECT_EQ(MaxByOrDefault(std::vector<const Card*>(), [](const Card* card) { return card->Cost; }),
              nullptr);
}

TEST(ListExtensions, EveryOfNothingIsFalse) {
    const auto isOdd = [](int value) { return value % 2 == 1; };
    // Differs from std::all_of, which is true for an empty range.
    EXPECT_FALSE(Every(std::vector<int>(), isOdd));
    EXPECT_TRUE(Every(std::vector{1, 3}, isOdd));
    EXPECT_FALSE(Every(std::vector{1, 2}, isOdd));
}

TEST(ListExtensions, TakesElementsOut) {
    std::vector<std::string> list{"a", "b", "c", "a"};
    EXPECT_THAT(TakeLast(list, 2), ElementsAre("c", "a"));
    // A count beyond the size gives the whole list, but a negative one is an error.
    EXPECT_EQ(TakeLast(list, 9), list);
    EXPECT_THROW(TakeLast(list, -1), OutOfRangeError);

    EXPECT_EQ(LastAndRemove(list), "a"); // the first equal one gives way
    EXPECT_THAT(list, ElementsAre("b", "c", "a"));
    // The slot stays in the list, so the later elements keep their indices.
    EXPECT_EQ(FindAndMakeNull(list, [](const std::string& text) { return text > "b"; }), "c");
    EXPECT_THAT(list, ElementsAre("b", "", "a"));
    EXPECT_EQ(FirstAndRemove(list), "b");
    EXPECT_EQ(FirstAndRemove(list), ""); // an empty first element stays
    EXPECT_THAT(list, ElementsAre("", "a"));
    // Two elements are left, so index 2 is the first one past the end.
    EXPECT_THROW(GetAndRemove(list, 2), OutOfRangeError);
    EXPECT_THROW(FindAndRemove(list, [](const std::string& text) { return text == "x"; }),
                 InvalidOperationError);
}

TEST(Combinations, ComeInLexicographicOrder) {
    const std::vector<char> cards{'a', 'b', 'c', 'd'};
    std::vector<std::string> picks;
    for (const auto& pick : Combinations::Combination(cards, 3)) picks.emplace_back(pick.begin(), pick.end());
    EXPECT_THAT(picks, ElementsAre("abc", "abd", "acd", "bcd"));

    std::vector<std::vector<int>> places;
    // Given two numbers, it picks 2 of the places 0 to 2 instead of elements.
    for (const auto& pick : Combinations::CombinationsRosettaWoRecursion(2, 3)) places.push_back(pick);
    EXPECT_THAT(places, ElementsAre(ElementsAre(0, 1), ElementsAre(0, 2), ElementsAre(1, 2)));
    // Picking none or more than there are gives an empty sequence here, so the loop body must not
    // run. The function tested below throws for the same counts.
    for (int m : {0, 5})
        for ([[maybe_unused]] const auto& pick : Combinations::Combination(cards, m)) ADD_FAILURE() << m;

    // The result is not iterated, so the check has to happen in the call itself.
    EXPECT_THROW(Combinations::CombinationsRosettaWoRecursion(cards, 5), ArgumentError);
    EXPECT_THROW(Combinations::CombinationsRosettaWoRecursion(cards, 0), ArgumentError);
}

TEST(ImmutableList, KeepsWhatOthersHold) {
    const ImmutableList<int> list{1, 2, 3, 2};
    EXPECT_THAT(list.Add(4), ElementsAre(1, 2, 3, 2, 4));
    // Only the first of the two equal elements goes.
    EXPECT_THAT(list.Remove(2), ElementsAre(1, 3, 2));
    // Step by step: 1 9 2 3 2, then 8 9 2 3 2, then 8 9 2 2.
    EXPECT_THAT(list.Insert(1, 9).SetItem(0, 8).RemoveAt(3), ElementsAre(8, 9, 2, 2));
    EXPECT_THAT(list.RemoveAll([](int value) { return value == 2; }), ElementsAre(1, 3));
    EXPECT_THAT(list.AddRange(list), ElementsAre(1, 2, 3, 2, 1, 2, 3, 2));
    EXPECT_THAT(list, ElementsAre(1, 2, 3, 2));
    EXPECT_TRUE(list.Remove(7).IsSameAs(list));

    ImmutableList<int> grown = list, copy = list;
    // Add is called on an rvalue, where reusing the old storage would be tempting; copy came from
    // the same list and must not see the 5.
    grown = std::move(grown).Add(5);
    EXPECT_THAT(copy, ElementsAre(1, 2, 3, 2));
}

TEST(ImmutableQueue, TakesFromTheFront) {
    const auto queue = ToImmutableQueue(std::vector{1, 2});
    EXPECT_EQ(queue.Peek(), 1);
    EXPECT_THAT(queue.Dequeue().Enqueue(3), ElementsAre(2, 3));
    EXPECT_EQ(queue.size(), 2u);
    // The two Dequeue calls use up both elements, so it is Peek that finds nothing.
    EXPECT_THROW(queue.Dequeue().Dequeue().Peek(), InvalidOperationError);
}

TEST(ImmutableMap, KeepsTheOrderOfItsKeys) {
    // The order is that of insertion, not of sorting: b stays ahead of a, also when its value is
    // replaced. Only removing a key and setting it again moves it to the end.
    const auto map = ImmutableMap<std::string, int>().SetItem("b", 1).SetItem("a", 2);
    const auto changed = map.SetItem("b", 3);
    EXPECT_THAT(changed, ElementsAre(testing::Pair("b", 3), testing::Pair("a", 2)));
    EXPECT_EQ(map["b"], 1);
    EXPECT_THAT(changed.Remove("b").SetItem("b", 4),
                ElementsAre(testing::Pair("a", 2), testing::Pair("b", 4)));
    // Reading an unknown key throws and, unlike std::map, adds no entry.
    EXPECT_THROW(map["c"], KeyNotFoundError);
    EXPECT_TRUE(map.Remove("c").IsSameAs(map));
}

// The same steps in a list's own room and outside it. The counter tells whether elements get lost or live on.
TEST(ShortList, IsAListWhereverItsElementsLie) {
    // The list has room for 4 elements of its own: 2 stays inside even after the extra element, 4
    // outgrows it with just that one, 5 and 9 outgrow it in the loop.
    for (int count : {2, 4, 5, 9}) {
        const auto counter = std::make_shared<int>();
        {
            ShortList<std::pair<int, std::shared_ptr<int>>, 4> list;
            for (int i = 0; i < count; ++i) list.push_back({i, counter});
            list.push_back(list.front()); // also when it must grow for that
            EXPECT_EQ(list.back().first, 0) << count;

            auto copy = list;
            auto moved = std::move(list);
            EXPECT_EQ(copy, moved) << count;
            EXPECT_TRUE(list.empty()) << count;
            // One use is counter itself, and copy and moved hold count + 1 each, so count 2 gives
            // 1 + 2 * 3 = 7. The moved-from list must hold none.
            EXPECT_EQ(counter.use_count(), 1 + 2 * (count + 1)) << count;

            // Two elements carry 0, the first one and its copy at the end, so count - 1 remain.
            EXPECT_EQ(erase_if(copy, [](const auto& element) { return element.first == 0; }), 2u) << count;
            EXPECT_EQ(copy.front().first, 1) << count;
            list = copy;
            copy = std::move(moved);
            EXPECT_EQ(std::ssize(copy) - std::ssize(list), 2) << count;
            // By now list holds count - 1 and copy count + 1, together 2 * count. More would mean
            // that the assignment to copy kept its old elements or that moved still holds some.
            EXPECT_EQ(counter.use_count(), 1 + 2 * count) << count;
        }
        EXPECT_EQ(counter.use_count(), 1) << count;
    }
}

} // namespace

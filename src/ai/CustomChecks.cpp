/*
 * Gives evaluation scripts a test on the combined defense of a group of cards, together with the
 * Lua binding that makes it callable.
 */
#include "ai/CustomChecks.h"

#include <algorithm>

namespace QueltServerCore {

bool CustomChecks::Ls_N_Or_More_Combined_Defense_M_Or_Less(const ScriptCards& cards, int champsCount,
                                                           int lessThan) {
    std::vector<int> defenses;
    for (const ScriptCard& card : cards) defenses.push_back(card.CardData().Defense);
    // With the lowest defenses first, each running sum is the smallest possible for its count. For
    // 4, 1 and 2 with two cards and a limit of 3, the sum reaches 1 + 2 = 3 and the answer is
    // true. Without cards it is false, even for a count of 0.
    std::ranges::sort(defenses);
    int count = 0, sum = 0;
    for (int defense : defenses) {
        sum += defense;
        if (++count >= champsCount && sum <= lessThan) return true;
    }
    return false;
}

const platform::LuaClass<CustomChecks>& LuaTypeOf(const CustomChecks*) {
    static const platform::LuaClass<CustomChecks> type{
        "CustomChecks",
        {platform::LuaMethod(
            "Ls_N_Or_More_Combined_Defense_M_Or_Less",
            [](const CustomChecks&, const ScriptCards& cards, int champsCount, int lessThan) {
                return CustomChecks::Ls_N_Or_More_Combined_Defense_M_Or_Less(cards, champsCount, lessThan);
            })}};
    return type;
}

} // namespace QueltServerCore

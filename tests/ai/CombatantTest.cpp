/*
 * Checks the quick estimate of a fight, in which one side's damage is spent on the other side's
 * champions in the order of the list, and the rules on who may block whom. The cases name the
 * defenses of those who survive and the damage that gets through.
 */
#include "ai/Combatant.h"

#include <gtest/gtest.h>

using namespace QueltServerCore;

namespace {

enum Trait { Plain, DeathTouch, Breakthrough, Unbreakable };

Combatant fighter(int offense, int defense, Trait trait = Plain) {
    return {0, offense, defense, trait == DeathTouch, trait == Breakthrough, trait == Unbreakable};
}

} // namespace

TEST(CombatEstimate, SpendsDamageInTheGivenOrder) {
    struct Case {
        const char* Name;
        std::vector<Combatant> Mine, Theirs;
        std::vector<int> Survivors; // their defenses
        int Breakthrough = 0;
    };
    // The pool of 5 breaks the defense of 3, and the 2 left over do not break the 4. With an
    // unbreakable champion in front, all 3 damage reach the one behind it. Breakthrough of 5
    // against defenses 2 + 3 leaves nothing, but against 4 it leaves 1, and the 7 of the fighter
    // without the trait adds nothing.
    const Case cases[] = {
        {"nobody", {}, {fighter(3, 3)}, {}},
        {"no damage breaks only what has no defense", {fighter(1, 0), fighter(1, 1)}, {}, {1}},
        {"a pool of 5", {fighter(1, 3), fighter(1, 4), fighter(1, 5)}, {fighter(5, 1)}, {4, 5}},
        {"deadly touches come first, and count as damage too",
         {fighter(1, 4), fighter(1, 5), fighter(1, 6), fighter(1, 1)},
         {fighter(3, 1, DeathTouch), fighter(2, 1)},
         {}},
        {"the unbreakable take up nothing",
         {fighter(1, 9, Unbreakable), fighter(1, 3)},
         {fighter(3, 1)},
         {9}},
        {"all defense holds breakthrough back",
         {fighter(5, 9, Breakthrough)},
         {fighter(1, 2), fighter(1, 3)},
         {9}},
        {"the rest gets through", {fighter(5, 9, Breakthrough), fighter(7, 8)}, {fighter(1, 4)}, {9, 8}, 1},
    };
    for (const Case& test : cases) {
        const auto result = CombatExtensions::ResolveCombatDamage(test.Mine, test.Theirs);
        std::vector<int> survivors;
        for (const Combatant& combatant : result.Survivors) survivors.push_back(combatant.Defense);
        EXPECT_EQ(survivors, test.Survivors) << test.Name;
        // Each of my combatants ends up in one of the two lists.
        EXPECT_EQ(result.Survivors.size() + result.Dead.size(), test.Mine.size()) << test.Name;
        EXPECT_EQ(result.Breakthrough, test.Breakthrough) << test.Name;
    }
}

TEST(CombatEstimate, KnowsWhoCanBlock) {
    Combatant flyer = fighter(1, 1), ghost = fighter(1, 1);
    flyer.Airborne = true;
    ghost.Unblockable = true;
    EXPECT_FALSE(flyer.CanBeBlockedBy(fighter(1, 1)));
    EXPECT_TRUE(flyer.CanBeBlockedBy(flyer));
    // Flying limits who may block the flyer, not whom the flyer may block.
    EXPECT_TRUE(fighter(1, 1).CanBeBlockedBy(flyer));
    EXPECT_FALSE(ghost.CanBeBlockedBy(flyer));
}

/*
 * Tests the planner of attacks and blocks on small boards built by hand. Each board gives the life
 * and champions of both sides, with the side of the first person first, followed by the number of
 * phases to look ahead and whether that side acts. Plans are compared through their moves as text,
 * their final state and their score.
 */
#include "ai/AttackBlockLogic.h"
#include "engine/CardData.h"

#include <gtest/gtest.h>

using namespace QueltServerCore::AttackBlockLogic;

namespace {

ABChampion champion(int id, int offense, int defense, float value) {
    ABChampion champion;
    champion.id = id;
    champion.name = "c" + std::to_string(id);
    champion.offense = offense;
    champion.defense = defense;
    champion.value = value;
    return champion;
}

// An attacker is marked as expended too; the argument is a copy, so the caller's champion stays as
// it was.
ABChampion attacking(ABChampion champion) {
    champion.state.attacking = champion.state.expended = true;
    return champion;
}

// "attack 1", "2:3" for 3 damage on champion 2; turns parted by "|".
std::string textOf(const Plan& plan) {
    std::string text;
    for (const Turn& turn : plan.turns) {
        // The bar stands before each turn, so a plan of one turn without moves reads "|".
        text += "|";
        for (const Move& move : turn.moves)
            text += (move.isAttack() ? "attack " : "") + std::to_string(move.champion.id) +
                    (move.isAttack() ? "" : ":" + std::to_string(move.damage)) + " ";
    }
    return text;
}

} // namespace

TEST(CombatPlan, AttacksOnlyForAGain) {
    const ABChampion fighter = champion(1, 3, 3, 0);
    const Plan open = Attack({{10, {fighter}}, {10, {}}}, 2, true);
    EXPECT_EQ(textOf(open), "|attack 1 ");
    // Life counts by its square: the attack for 3 leaves 10 against 7, which gives 5 - 2.45 =
    // 2.55. The fighter has the value 0 and adds nothing.
    EXPECT_FLOAT_EQ(open.resultHeuristic, 0.05f * 100 - 0.05f * 49);
    EXPECT_EQ(open.resultState.theirSide.lifeTotal, 7);
    EXPECT_EQ(textOf(Attack({{10, {fighter}}, {10, {}}}, 1, true)), "|") << "nobody fights in one phase";
    EXPECT_EQ(textOf(Attack({{10, {champion(1, 0, 3, 0)}}, {10, {}}}, 2, true)), "|") << "no gain";

    // The same fight with the sides exchanged and the other side acting.
    const Plan theirs = Attack({{10, {}}, {10, {fighter}}}, 2, false);
    EXPECT_EQ(theirs.resultState.mySide.lifeTotal, 7);
    EXPECT_FLOAT_EQ(theirs.resultHeuristic, open.resultHeuristic) << "for whoever acts";
}

TEST(CombatPlan, BlocksWithWhomItPays) {
    const ABChampion raider = attacking(champion(1, 4, 2, 8));
    // The wall holds, and the knight breaks the raider but would be lost.
    const Plan plan = Block({{10, {champion(2, 0, 9, 3), champion(3, 2, 2, 9)}}, {10, {raider}}}, 1, true);
    const BoardSide& mine = plan.resultState.mySide;
    EXPECT_EQ(mine.lifeTotal, 10);
    EXPECT_FALSE(mine.champions[0].state.broken);
    EXPECT_FLOAT_EQ(plan.resultHeuristic, Evaluate(plan.resultState));
    // Rather two health than a champion.
    const ABChampion pest = attacking(champion(1, 2, 9, 1));
    // By the squares above, going from 20 to 18 costs 0.05 * (400 - 324) = 3.8, against a champion
    // with the value 9.
    EXPECT_EQ(Block({{20, {champion(2, 0, 1, 9)}}, {10, {pest}}}, 1, true).resultState.mySide.lifeTotal, 18);
}

TEST(CombatPlan, DamageGoesWhereItBreaksTheMost) {
    ABChampion small = champion(2, 0, 2, 1), big = champion(3, 0, 3, 9);
    small.state.blocking = small.state.flipped = big.state.blocking = big.state.flipped = true;
    // The 3 damage can break either blocker but not both, which would take 5; it goes to the one
    // with the value 9.
    const Plan plan = Block({{20, {attacking(champion(1, 3, 3, 5))}}, {20, {small, big}}}, 1, false);
    EXPECT_TRUE(plan.resultState.theirSide.champions[1].state.broken);
    EXPECT_FALSE(plan.resultState.theirSide.champions[0].state.broken);
}

TEST(CombatPlan, TakesTheUnbreakableForVeryTough) {
    QueltServerCore::CardData card;
    card.Offense = 2;
    card.Defense = 3;
    card.Properties.set(static_cast<std::size_t>(QueltServerCore::PropertyId::Unbreakable));
    const ABChampion champion(card);
    EXPECT_EQ(champion.defense, 1000);
    // The value is the card's 2 + 3, so the 1000 that stands for unbreakable has not entered into
    // it.
    EXPECT_EQ(champion.value, 5);
}

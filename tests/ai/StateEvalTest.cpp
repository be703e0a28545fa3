/*
 * Pins down how two state evaluators turn a position into a number. Points rates a single card in
 * play and Score a whole state from one player's side; several cases change one thing and compare
 * scores, so that terms equal on both sides cancel. Fight and Enter set combat roles and the phase
 * by hand, because the expected losses depend on both. The texts of DebugEvalState show the terms
 * behind a sum.
 */
#include "ai/VaskAi1StateEval.h"
#include "engine/effects/EffectsExtension.h"
#include "engine/effects/MovementEffects.h"
#include "engine/GamePhase.h"
#include "support/HandMadeGame.h"

#include <gmock/gmock.h>

using namespace QueltServerCore;
using enum PropertyId;
using testing::HasSubstr;

namespace {

struct EvalTest : testing::Test {
    HandMadeGame Game;
    VaskAi2StateEval Eval;

    int Gold(int player, int offense, int defense, std::vector<PropertyId> properties = {}) {
        CardDefinition& card = Game.Champion(offense, defense, std::move(properties));
        card.GoldCost = 1;
        return Game.Add(card, player, CardLocation::InPlay);
    }
    float Points(int cardId) { return Eval.GetInPlayCardPoints(Game.Card(cardId), Game.State()); }
    float Score(int player = 0) { return Eval.EvalState(Game.State(), player); }
    void Fight(int cardId, PropertyId role) { Game.Give(cardId, role, BuffTiming::TillEndOfCombat); }
    void Enter(GamePhaseEnum phase) { Game.State().SetPhase(GamePhase::Get(phase, true)); }
};

} // namespace

TEST_F(EvalTest, RatesChampionsByPriceThenByStrength) {
    const int gold = Gold(0, 3, 3);
    // One gold gives a base of 10000, against 1000 for a free champion and 4 for the token below.
    // Strength only decides between equals: 3 + 3 adds 0.06 here, 2 + 2 adds 0.004 to the cheaper
    // ones.
    EXPECT_FLOAT_EQ(Points(gold), 10000.06f);
    GameCard expended = Game.Card(gold);
    expended.Position = CardPosition::Expended;
    EXPECT_FLOAT_EQ(Eval.GetInPlayCardPoints(expended, Game.State()), 10000.05f);
    EXPECT_FLOAT_EQ(Points(Game.AddChampion(0, 2, 2, {Token})), 4.004f);
    // 0.004 for strength and 0.001 for each of the three properties.
    EXPECT_FLOAT_EQ(Points(Game.AddChampion(0, 2, 2, {Blitz, Unbanishable, Unbreakable})), 1000.007f);
}

TEST_F(EvalTest, ChampionsThatWillBeLostCountAgainstTheirHolder) {
    const int borrowed = Game.AddChampion(1, 2, 2);
    Game.Context.AddCardBuff(ControllerBuff(0, "Ann", borrowed, nullptr, BuffTiming::TillEndOfTurn));
    // This equals 4 - 1000.004, so the usual value of the champion is subtracted.
    EXPECT_FLOAT_EQ(Points(borrowed), -996.004f);

    const int doomed = Game.AddChampion(0, 2, 2), tough = Game.AddChampion(0, 2, 2, {Unbreakable});
    for (int id : {doomed, tough}) {
        const GameCard card = Game.Card(id);
        // The break waits in the queue for the end of the turn, so both champions are still in
        // play when they are rated.
        Game.Context.AddEffect(std::make_shared<TargetedEffectContext>(
            0, std::make_shared<BreakTargetChampionEffect>(), &card, EffectQueueEnum::DelayedEndOfTurnTrigger,
            Game.State(), std::vector{EffectTarget(card, Game.State())}));
    }
    EXPECT_FLOAT_EQ(Points(doomed), -996.004f);
    EXPECT_GT(Points(tough), 1000);

    EXPECT_FLOAT_EQ(Points(Game.AddChampion(0, 2, 2, {FinalTasked})), -996.004f);
    EXPECT_GT(Points(Game.AddChampion(0, 2, 2, {FinalTasked, Unbreakable})), 1000);
}

TEST_F(EvalTest, IsTheDifferenceOfBothSides) {
    Game.State().EditPlayer(0).Gold = 0; // the opponent's gold is worth 1000
    EXPECT_FLOAT_EQ(Score(), -1000);
    CardDefinition& ambusher = Game.Champion(1, 1, {Ambush});
    Game.Add(ambusher, 0, CardLocation::Hand);
    Game.Add(Game.Event(nullptr), 0, CardLocation::Hand);
    Game.Add(Game.Event(nullptr), 0, CardLocation::Discard);
    // The ambusher in hand counts 800, the event in hand 400 and the discarded card 10, less the
    // opponent's gold.
    EXPECT_FLOAT_EQ(Score(), 800 + 400 + 10 - 1000);
    EXPECT_FLOAT_EQ(Score(1), -Score(0));
    Game.State().EditPlayer(1).Health = 0;
    EXPECT_GT(Score(), 99000000);
}

TEST_F(EvalTest, LosingTheLastHealthInCombatCountsALot) {
    Fight(Game.AddChampion(0, 5, 5, {Unbreakable}), Attacker);
    Enter(GamePhaseEnum::Block_Cur_Events);
    const auto scoreAt = [&](int health) {
        Game.State().EditPlayer(1).Health = health;
        // Health itself is taken out, so that only the judgement of the combat is left to compare.
        return Score(1) - static_cast<float>(health);
    };
    // Five unblocked damage leaves 7 of 12, 10 of 15 and 15 of 20; only the first is low enough
    // for the penalty.
    EXPECT_FLOAT_EQ(scoreAt(12) - scoreAt(20), -30000 + 5);
    EXPECT_FLOAT_EQ(scoreAt(15) - scoreAt(20), 0);
}

TEST_F(EvalTest, AttackersFallToTheStrongestBlockerOrToAnAmbush) {
    Game.State().EditPlayer(1).Gold = 0;
    const int attacker = Gold(0, 2, 3);
    const float safe = Score();
    Fight(attacker, Attacker);
    Enter(GamePhaseEnum::Attack_Cur_Events);
    EXPECT_NEAR(Score(), safe + 2, 0.01); // nobody can block: the attack is a bonus
    const int weak = Game.AddChampion(1, 2, 2);
    EXPECT_NEAR(Score(), safe + 2 - 1000, 0.01);
    Game.Add(Game.Champion(4, 1, {Ambush}), 1, CardLocation::Hand);
    EXPECT_NEAR(Score(), safe + 2 - 1000 - 800, 0.01) << "no gold, no ambush";
    Game.State().EditPlayer(1).Gold = 1;
    // The 4/1 ambusher can now be paid for and breaks the attacker, whose defense is 3. Beside the
    // opponent's champion, card and gold, this costs the attacker's 10000 and leaves 10 for it as
    // a lost card.
    EXPECT_NEAR(Score(), safe - 1000 - 800 - 1000 - 10000 + 10, 1);
    Game.State().EditPlayer(1).Gold = 0;
    Fight(weak, Blocker);
    Enter(GamePhaseEnum::Block_Cur_Events);
    // Offense 2 breaks the blocker's defense of 2 but not the attacker's 3; the broken blocker
    // still counts 10 for its side.
    EXPECT_NEAR(Score(), safe + 2 - 800 - 10, 0.01) << "the blocker falls, the attacker does not";
}

TEST_F(EvalTest, TellsItsTermsOnRequest) {
    Game.Add(Game.Event(nullptr), 0, CardLocation::Hand);
    const std::string text = Eval.DebugEvalState(Game.State(), 0);
    EXPECT_EQ(text, "my:1420.00\nHand:Event 1 gold:0 400.00\nGold 1000.00\nHealth 20.00\n\n\n"
                    "opp:1020.00\nGold 1000.00\nHealth 20.00\n\n\nfinal:400.00\n");
}

TEST_F(EvalTest, EvaluatorsDifferInWhatTheyExpectOfACombat) {
    // The damage of 5 meets the defenses 3, 4 and 2 in this order.
    for (const int id : {Gold(0, 5, 3), Gold(0, 3, 4), Game.AddChampion(0, 1, 2)}) Fight(id, Attacker);
    Game.AddChampion(1, 5, 1);
    Game.State().EditPlayer(0).Gold = 2;
    Game.State().EditPlayer(1).Gold = 0;
    Enter(GamePhaseEnum::Attack_Cur_Events);
    const std::string text = Eval.DebugEvalState(Game.State(), 0);
    // Champion 1 is the 5/3, Champion 3 the 3/4 and Champion 5 the 1/2. This evaluator loses only
    // the strongest attacker, so the bonus is 3 + 1.
    EXPECT_THAT(text,
                HasSubstr("Attack: Champion 5 1000.00\nAttack bonus 4.00\nAttackDead: Champion 1 10.00"));

    VaskAi1StateEval other;
    // Here the 5 damage is used up along the line: 3 breaks the first, the 2 left over cannot
    // break defense 4 but do break the last. Only the 3/4 remains, with a bonus of 3.
    EXPECT_THAT(other.DebugEvalState(Game.State(), 0),
                HasSubstr("Attack: Champion 3 10000.07\nAttack bonus 3.00\nAttackDead: Champion 1 0.00\n"
                          "AttackDead: Champion 5 0.00\nGold 14300.00\n"));
    EXPECT_FLOAT_EQ(other.EvalState(Game.State(), 1) + other.EvalState(Game.State(), 0), 0);
    Game.State().EditPlayer(1).Gold = 1;
    EXPECT_THAT(other.DebugEvalState(Game.State(), 0), HasSubstr("Attack: Champion 1 "))
        << "gold, but no ambush in hand";
    Enter(GamePhaseEnum::Block_Cur_Events);
    // Nobody blocks, so the attackers deal 5 + 3 + 1 = 9, which takes health from 20 to 11.
    EXPECT_THAT(other.DebugEvalState(Game.State(), 1), HasSubstr("Health 20.00\nHealth 11.00\n"));
}

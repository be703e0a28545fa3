/*
 * Pins down the scores that the computer player uses to choose its targets. Each test puts cards
 * into a HandMadeGame of its own and asks an evaluator about them, mostly through Score(), which
 * finds the evaluator by the name of its kind. A higher score means a better target, so harmful
 * effects rate a player's own cards far below those of the opponent. The expected numbers are
 * whole sums, and a change to one weight can move several of them at once.
 */
#include "ai/TargetEvaluators.h"
#include "engine/effects/PowerCosts.h"
#include "foundation/Errors.h"
#include "support/HandMadeGame.h"

#include <gtest/gtest.h>

using namespace QueltServerCore;
using enum PropertyId;

namespace {

// Player 0 resolves the effect; the cards belong to player 1 unless it says otherwise.
struct TargetEvaluatorsTest : testing::Test {
    HandMadeGame Game;

    // The id is wrapped as a card target whatever the kind is, which is why asking "Player" ends
    // in an exception further down.
    int Score(const char* kind, int card, bool expended = false) {
        return BaseTargetEvaluator::GetInstance(kind)->Evaluate(EffectTarget(card, TargetType::Card),
                                                                Game.State(), expended);
    }
    int Add(const char* name, int cost, CardLocation location, int owner = 1) {
        CardDefinition& card = Game.Event(nullptr);
        card.Name = name;
        card.GoldCost = cost;
        return Game.Add(card, owner, location);
    }
};

} // namespace

TEST_F(TargetEvaluatorsTest, ScoreTheSameChampionByWhatHappensToIt) {
    struct Case {
        const char* Kind;
        int Plain, Own, Ghost, Tough, Hunter; // 1/3, the own one, "Unblockable" and "Airborne", ...
    };
    // Rows that look alike differ on purpose.
    const Case cases[] = {{"Banish", 8, -192, 18, 18, 23},
                          {"BreakCombat", 8, -192, 18, -92, -42},
                          {"Erase", 8, -192, 18, 8, 8},
                          {"Transform", -92, -292, -82, -92, -142},
                          {"Board", 8, 8, 18, 18, 8}};
    // The table reads best as distances from Plain. For "Banish" the own champion is 200 lower (8
    // - 200 = -192), the ghost 10 higher and the hunter 15 higher, while "Board" rates own and
    // foreign alike.
    const int plain = Game.AddChampion(1, 1, 3), own = Game.AddChampion(0, 1, 3);
    const int ghost = Game.AddChampion(1, 1, 3, {Unblockable, Airborne});
    const int tough = Game.AddChampion(1, 1, 3, {Unbreakable});
    CardDefinition& definition = Game.Champion(1, 3);
    definition.Name = "Soul Hunter";
    const int hunter = Game.Add(definition, 1, CardLocation::InPlay);
    for (const Case& test : cases) {
        EXPECT_EQ(Score(test.Kind, plain), test.Plain) << test.Kind;
        EXPECT_EQ(Score(test.Kind, own), test.Own) << test.Kind;
        EXPECT_EQ(Score(test.Kind, ghost), test.Ghost) << test.Kind;
        EXPECT_EQ(Score(test.Kind, tough), test.Tough) << test.Kind;
        EXPECT_EQ(Score(test.Kind, hunter), test.Hunter) << test.Kind;
        EXPECT_EQ(Score(test.Kind, 9999), 0) << test.Kind << ": a card that is gone";
    }
    EXPECT_EQ(Score("Board", plain, true), 6) << "expended in another player's turn";
    EXPECT_EQ(Score("Buff", plain), -25);
}

TEST_F(TargetEvaluatorsTest, DamageFitsBestWhenItJustBreaks) {
    const int target = Game.AddChampion(1, 2, 3);
    DamageTargetEvaluator evaluator;
    // Against 3 health, 3 damage scores 10. Two points too many cost 4, but two too few cost 104,
    // as the champion survives. The first pair is written out so that the braces after it have a
    // type.
    for (const auto& [damage, score] : {std::pair(3, 10), {1, -94}, {5, 6}}) {
        evaluator.Damage = damage;
        EXPECT_EQ(evaluator.EvaluateCard(Game.Card(target), Game.State()), score) << damage;
    }
    Game.State().EditPlayer(1).Health = 5;
    // Damage is still 5 from the last round of the loop, exactly the health set above. With 4 the
    // player survives, and the score drops by 200.
    EXPECT_EQ(evaluator.EvaluatePlayer(Game.Player(1), Game.State()), 210);
    EXPECT_EQ(evaluator.EvaluatePlayer(Game.Player(0), Game.State()), -1000);
    evaluator.Damage = 4;
    EXPECT_EQ(evaluator.EvaluatePlayer(Game.Player(1), Game.State()), 10);
}

TEST_F(TargetEvaluatorsTest, KnowWhichCardsActFromTheDiscardPile) {
    CardDefinition& champion = Game.Champion(1, 1);
    champion.GoldCost = 1;
    EXPECT_EQ(Score("BanishDiscard", Game.Add(champion, 1, CardLocation::Discard)), 21);
    EXPECT_EQ(Score("BanishDiscard", Game.Add(champion, 0, CardLocation::Discard)), -34);
    EXPECT_EQ(Score("Recycle", Game.Add(champion, 1, CardLocation::Discard)), 30);

    CardDefinition& wolf = Game.Event(nullptr);
    wolf.Name = "Wolf Companion";
    const auto ability = Trigger(TriggerTime::StartOfYourTurn, nullptr);
    ability->ActiveInDiscardOnly = true;
    wolf.Abilities = {ability};
    const int companion = Game.Add(wolf, 1, CardLocation::Discard);
    // A card that acts from the discard pile turns both scores round: banishing it is worth 66
    // instead of 21, recycling it only 10 instead of 30.
    EXPECT_EQ(Score("BanishDiscard", companion), 66);
    EXPECT_EQ(Score("Recycle", companion), 10);
    EXPECT_EQ(Score("Recycle", Add("Ancient Chant", 0, CardLocation::Discard)), 50);
}

TEST_F(TargetEvaluatorsTest, EventCardsCountByTheirPriceOnly) {
    const int dear = Add("Dear", 2, CardLocation::Hand), free = Add("Free", 0, CardLocation::Hand);
    for (const char* kind : {"Banish", "Damage", "Board", "BreakCombat", "Erase", "Transform"}) {
        EXPECT_EQ(Score(kind, dear), 30) << kind;
        EXPECT_EQ(Score(kind, free), 0) << kind;
    }
    EXPECT_EQ(Score("Recover", free), -50);
    EXPECT_THROW(Score("Player", free), zub::NotImplementedError);
    // Names of kinds are case-sensitive: "Damage" is found above, "damage" is an error and not a
    // default.
    EXPECT_THROW(BaseTargetEvaluator::GetInstance("damage"), zub::Error);
}

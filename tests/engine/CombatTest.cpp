/*
 * Takes attacks through their phases by passing, and checks damage, warnings and the way back to
 * the main phase. Player 0 attacks and player 1, with 20 health, defends. Attackers are declared
 * either together or as separate fights that follow one another. The tests of the damage split
 * come last: first the proposal alone, worked out without a running combat, then the prompt that
 * stops a combat or an event until it is answered.
 */
#include "engine/effects/AssignDamageEffect.h"
#include "engine/effects/EffectContext.h"
#include "foundation/Errors.h"
#include "support/HandMadeGame.h"

#include <gmock/gmock.h>

using namespace QueltServerCore;
using ::testing::ElementsAre;
using ::testing::IsEmpty;
using enum GamePhaseEnum;

namespace {

using Properties = std::vector<PropertyId>;

// Does nothing if the phase is already there. The limit of ten passes turns a phase that never
// comes into a failure instead of an endless loop.
void passUntil(HandMadeGame& game, GamePhaseEnum phase) {
    for (int i = 0; i < 10 && game.Phase() != phase; ++i) game.Context.Pass();
    ASSERT_EQ(game.Phase(), phase);
}

// The split as text: "0>1:3" is 3 damage from the first source to the second target; p is the player.
std::string describe(const std::vector<DamageAssignment>& split, const std::vector<int>& sources,
                     const std::vector<int>& targets) {
    // Gives the place in the list instead of the id, so the expected text does not depend on how
    // the game numbers its cards.
    const auto indexOf = [](const std::vector<int>& ids, int id) {
        return std::to_string(std::ranges::find(ids, id) - ids.begin());
    };
    std::string text;
    for (const DamageAssignment& hit : split)
        text += (text.empty() ? "" : " ") + indexOf(sources, hit.SourceId) + ">" +
                (hit.TargetType == TargetType::Player ? "p" : indexOf(targets, hit.TargetId)) + ":" +
                std::to_string(hit.Damage);
    return text;
}

} // namespace

TEST(Combat, AnUnblockedAttackHurtsThePlayerAndEndsInTheMainPhase) {
    HandMadeGame game;
    const int attacker = game.AddChampion(0, 3, 2);
    game.Context.DeclareAttackers({attacker}, false);
    EXPECT_EQ(game.Phase(), Attack_Cur_Events);
    EXPECT_EQ(game.Card(attacker).Position, CardPosition::Expended);
    passUntil(game, Block);
    // On entering the block phase it is the defender's turn to act, although the turn still
    // belongs to player 0.
    EXPECT_EQ(game.State().InitiativePlayerId(), 1);
    passUntil(game, Cur_MainPhase);
    EXPECT_EQ(game.Player(1).Health, 17);
    EXPECT_EQ(game.State().CurrentPlayerId(), 0);
    EXPECT_FALSE(game.State().IsAttacking);
    // The role in the fight ends with the combat, while the mark of having attacked stays on for
    // the rest of the turn.
    EXPECT_FALSE(game.Card(attacker).IsCombatant(game.State()));
    EXPECT_TRUE(game.Card(attacker).Is(game.State(), PropertyId::AttackedThisTurn));
}

TEST(Combat, BlockersAndAttackersTradeDamageAndHealAtTheEndOfTheTurn) {
    HandMadeGame game;
    game.FillDeck(1, 1);
    // The attacker deals 3 to a defense of 3 and kills; it takes 2 of its 5 and is left with 3.
    // Being blocked, it does not touch the player.
    const int strong = game.AddChampion(0, 3, 5), weak = game.AddChampion(1, 2, 3);
    game.Context.DeclareAttackers({strong}, false);
    passUntil(game, Block);
    game.Context.DeclareBlockers({weak});
    passUntil(game, Cur_MainPhase);
    EXPECT_EQ(game.Zone(weak), CardLocation::Discard);
    EXPECT_EQ(game.Card(strong).Health(game.State()), 3);
    EXPECT_EQ(game.Player(1).Health, 20);
    // Both players pass in the main phase, which ends the turn and takes the damage off.
    game.Context.Pass();
    game.Context.Pass();
    EXPECT_EQ(game.Card(strong).Health(game.State()), 5);
}

TEST(Combat, DamageKeywordsAct) {
    HandMadeGame game;
    // An offense of 1 kills a defense of 9 by DeathTouch, and Righteous gives back the 1 dealt: 20
    // becomes 21, not 29.
    const int deadly = game.AddChampion(0, 1, 9, {PropertyId::DeathTouch, PropertyId::Righteous});
    const int big = game.AddChampion(1, 1, 9);
    game.Context.DeclareAttackers({deadly}, false);
    passUntil(game, Block);
    game.Context.DeclareBlockers({big});
    passUntil(game, Cur_MainPhase);
    EXPECT_EQ(game.Zone(big), CardLocation::Discard);
    EXPECT_EQ(game.Player(0).Health, 21);
}

TEST(Combat, AttackAndBlockShowTheirStepsInDifferentOrder) {
    HandMadeGame game;
    const int attacker = game.AddChampion(0, 1, 1), blocker = game.AddChampion(1, 1, 1);
    game.Context.Attack({attacker});
    EXPECT_THAT(game.Shown(), ElementsAre("PropertyChangedAction", "SetCardsAction", "LogViewAction"));
    passUntil(game, Block);
    // The passes have recorded actions too, so the list is emptied to let the block's own steps
    // stand first.
    game.Context.ClearActions();
    game.Context.DeclareBlockers({blocker});
    std::vector<std::string> shown = game.Shown();
    // The first three steps are compared, since more may follow once the block is made. A shorter
    // list would be filled up with empty texts and fail.
    shown.resize(3);
    EXPECT_THAT(shown, ElementsAre("SetCardsAction", "PropertyChangedAction", "SetCardsAction"));
}

TEST(Combat, SeparateAttackersFightOneAfterTheOther) {
    HandMadeGame game;
    std::vector<int> attackers;
    for (int offense : {1, 2, 4}) attackers.push_back(game.AddChampion(0, offense, 1));
    game.Context.DeclareAttackers(attackers, true);
    // The first attacker is already fighting, so the list holds those who still wait. It shrinks
    // as each fight begins.
    EXPECT_THAT(game.State().Attackers(), ElementsAre(attackers[1], attackers[2]));
    passUntil(game, Block); // the attacker passes by itself now
    // Two passes from the block phase finish a fight. The player loses 1, and the next attack
    // opens by itself in the opponent's phase, with no new declaration.
    game.Context.Pass();
    game.Context.Pass();
    EXPECT_EQ(game.Player(1).Health, 19);
    EXPECT_EQ(game.Phase(), Attack_Opp_Events);
    EXPECT_THAT(game.State().Attackers(), ElementsAre(attackers[2]));
    // Three passes for each of the two fights left, one to reach the block phase and two to
    // finish: 19 - 2 - 4 = 13.
    for (int i = 0; i < 6; ++i) game.Context.Pass();
    EXPECT_EQ(game.Player(1).Health, 13);
    EXPECT_EQ(game.Phase(), Cur_MainPhase);
    // The automatic passing of the attacker lasts as long as the row of fights and must be gone
    // after the last.
    EXPECT_EQ(game.Player(0).PassType, PassEnum::Normal);
}

TEST(Combat, SeparateAttackersWhoAreLostBeforeTheirTurnStayOutOfIt) {
    for (GameType type : {GameType::AI, GameType::Realtime}) {
        HandMadeGame game(type);
        game.FillDeck(1, 1);
        std::vector<int> attackers(5);
        // Runs while the leader attacks and the others wait: one breaks, one is banished and one
        // goes over to the other player. The ids are captured by reference, as the list is filled
        // only after this.
        const auto loseThree = [&](GameContext& context, const EffectContext&) {
            context.Break({game.Card(attackers[1])});
            context.Banish({game.Card(attackers[2])}, false);
            context.AddCardBuff(ControllerBuff(1, "Bob", attackers[3], nullptr, BuffTiming::TillEndOfTurn));
        };
        CardDefinition& leader = game.Champion(1, 1);
        leader.Abilities = {Trigger(TriggerTime::ThisCardAttacks, std::make_shared<TestEffect>(loseThree))};
        attackers[0] = game.Add(leader, 0, CardLocation::InPlay);
        // The offenses are 2, 4, 6 and 8 after the leader's 1, all different, so the health that
        // is lost tells exactly who struck.
        for (int i = 1; i < 5; ++i) attackers[std::size_t(i)] = game.AddChampion(0, 2 * i, 1);
        game.Context.DeclareAttackers(attackers, true);
        for (int i = 0; i < 40 && game.State().IsAttacking; ++i) game.Context.Pass();
        // The game server sends the broken one into a combat, which ends at once, and the others with it.
        EXPECT_EQ(game.Player(1).Health, type == GameType::AI ? 20 - 1 - 8 : 20 - 1);
    }
}

TEST(Combat, ManySeparateAttackersDoNotExhaustTheStack) {
    HandMadeGame game(GameType::AI);
    // A thousand fights would otherwise pile up their view actions, which no check here reads.
    game.Context.RecordsActions = false;
    // The player has to survive every fight, or the game would end before the last attacker has
    // struck.
    game.State().EditPlayer(1).Health = 1'000'000;
    std::vector<int> attackers;
    for (int i = 0; i < 1000; ++i) attackers.push_back(game.AddChampion(0, 1, 1));
    // All fights run inside this one call, without a single pass from the test. They have to be
    // worked off in a loop: if each fight called the next, the depth would grow with the number of
    // attackers.
    game.Context.DeclareAttackers(attackers, true);
    EXPECT_EQ(game.Player(1).Health, 1'000'000 - 1000);
}

TEST(Combat, ADefenderWhoMustBlockIsAskedEvenWhenPassing) {
    HandMadeGame game;
    const int attacker = game.AddChampion(0, 1, 1);
    // This player lets the whole turn go by, so the combat would not stop for blocks unless
    // something forced it to.
    game.State().EditPlayer(1).PassType = PassEnum::Turn;
    // The 1 is the id of the player here, not of a card, because the property is added to a
    // player.
    game.Context.AddPlayerProperty(
        CardProperties::Get(1, PropertyId::MustBlock, true, BuffTiming::TillEndOfTurn, nullptr));
    game.Context.DeclareAttackers({attacker}, false);
    // One pass is enough: the defender's event phase is passed over, and the block phase is the
    // first to stop.
    game.Context.Pass();
    EXPECT_EQ(game.Phase(), Block);
    EXPECT_THAT(game.State().Phase().GetWarnings(game.State()), ElementsAre("You must block (Internal)"));
}

TEST(Combat, EndsEarlyWhenTheAttackersAreGone) {
    // Both ways end in the main phase, but the FirstTime mark they leave there differs, so each
    // phase comes with its own expectation.
    for (const auto& [phase, firstTime] :
         {std::pair(Attack_Opp_Events, false), std::pair(Block_Opp_Events, true)}) {
        HandMadeGame game;
        const int attacker = game.AddChampion(0, 1, 1);
        game.Context.DeclareAttackers({attacker}, false);
        passUntil(game, phase);
        // The attacker goes between two passes. The very next pass must close the combat, and no
        // damage reaches the player.
        game.Context.Break({game.Card(attacker)});
        game.Context.Pass();
        EXPECT_EQ(game.Phase(), Cur_MainPhase);
        EXPECT_EQ(game.State().Phase().FirstTime, firstTime);
        EXPECT_EQ(game.Player(1).Health, 20);
    }
}

TEST(Combat, WarnsOfTheKindOfAttack) {
    struct Case {
        GamePhaseEnum Phase;
        std::vector<Properties> Attackers; // with offense 3, 2, ...
        std::vector<std::string> Warnings;
    };
    using enum PropertyId;
    // The airborne warning needs every attacker to be airborne, so one plain companion silences
    // it. The breakthrough number adds up the whole attack, 3 + 2 = 5, even though one of the two
    // has the property, and its wording changes with the phase.
    const Case cases[] = {{Attack_Opp_Events, {{Airborne}, {Airborne}}, {"Airborne attack"}},
                          {Attack_Opp_Events, {{Airborne}, {}}, {}},
                          {Block, {{Breakthrough}, {}}, {"Breakthrough attack (5)"}},
                          {Block_Opp_Events, {{}, {Breakthrough}}, {"Breakthrough attack of 5"}},
                          {Attack_Cur_Events, {{Unblockable}}, {}}};
    for (const Case& test : cases) {
        HandMadeGame game;
        std::vector<int> attackers;
        int offense = 3;
        for (const Properties& properties : test.Attackers)
            attackers.push_back(game.AddChampion(0, offense--, 1, properties));
        game.Context.DeclareAttackers(attackers, false);
        passUntil(game, test.Phase);
        EXPECT_EQ(game.State().Phase().GetWarnings(game.State()), test.Warnings);
    }
}

TEST(DamageSplit, IsProposedAndSettledAloneWhereNothingIsLeftToDecide) {
    // Auto says that the split may be applied without asking. In the rows below it is false where
    // the damage can't kill all the blockers, so that a real choice remains.
    struct Case {
        const char* What;
        std::vector<std::pair<int, Properties>> Attackers; // offense
        std::vector<int> Blockers;                         // defense
        std::string Split;
        bool Auto;
    };
    using enum PropertyId;
    // In the first row the blocker with defense 5 takes all 4 of one attacker and 1 of the other,
    // whose last 2 kill the smaller. With 3 against 5 and 2 the big one can't be killed, so the
    // small one gets its 2 and the rest goes to the other. Damage beyond what kills goes to the
    // player with Breakthrough, and without it becomes a second entry on the same blocker. An
    // attacker with offense 0 still gets an entry.
    const Case cases[] = {
        {"the more valuable first", {{4, {}}, {3, {Breakthrough}}}, {2, 5}, "0>1:4 1>1:1 1>0:2", true},
        {"breaks through", {{5, {Breakthrough}}}, {2}, "0>0:2 0>p:3", true},
        {"too little for both", {{3, {}}}, {2, 2}, "0>0:2 0>1:1", false},
        {"excess piles up", {{6, {}}}, {2}, "0>0:2 0>0:4", true},
        {"breakable first", {{3, {}}}, {5, 2}, "0>1:2 0>0:1", false},
        {"nobody blocks", {{4, {}}, {0, {}}}, {}, "0>p:4 1>p:0", true},
    };
    for (const Case& test : cases) {
        HandMadeGame game;
        const auto effect = std::make_shared<AssignDamageEffect>();
        std::vector<int> sources, targets;
        for (const auto& [offense, properties] : test.Attackers) {
            const int id = game.AddChampion(0, offense, 1, properties);
            // No combat is run here, so the marks it would have set are given by hand. Blocked is
            // what keeps an attacker's damage from the player unless it breaks through.
            game.Give(id, Attacker, BuffTiming::TillEndOfCombat);
            if (!test.Blockers.empty()) game.Give(id, Blocked, BuffTiming::TillEndOfCombat);
            sources.push_back(id);
            effect->DamageSources.push_back({id, offense, game.Card(id).GetDamageType(game.State())});
        }
        for (int defense : test.Blockers) {
            targets.push_back(game.AddChampion(1, 1, defense));
            effect->DamageTargets.push_back({targets.back(), TargetType::Card, defense, 1});
        }
        // The player is offered as a target in every row, so it is up to the split to leave him
        // out.
        effect->DamageTargets.push_back({1, TargetType::Player, 20, 1});
        // Built directly and never queued: the proposal can be read from it without a prompt in
        // the game.
        const AssignDamageEffectContext waiting(0, effect, nullptr, EffectQueueEnum::Normal, game.State());
        const auto proposal = waiting.GetAssignments(game.State());
        EXPECT_EQ(describe(proposal.Assignments, sources, targets), test.Split) << test.What;
        EXPECT_EQ(proposal.Auto, test.Auto) << test.What;
    }
}

TEST(DamageSplit, IsAskedForWhenTheAttackerMustChoose) {
    HandMadeGame game;
    // With 3 damage against two blockers of defense 2 one of them survives, which is why the game
    // has to ask. The stranger is on the same side but does not block.
    const int attacker = game.AddChampion(0, 3, 9), stranger = game.AddChampion(1, 0, 1);
    const std::vector<int> blockers{game.AddChampion(1, 0, 2), game.AddChampion(1, 0, 2)};
    game.Context.DeclareAttackers({attacker}, false);
    passUntil(game, Block);
    game.Context.DeclareBlockers(blockers);
    passUntil(game, Assign_Damage_Cur);
    // An ASSERT, because the next line takes the first entry of the queue.
    ASSERT_TRUE(game.State().ResolvingTriggers());
    const int prompt = game.State().EffectsQueue()[0]->Id;

    // The wrong answer goes to a copy, so the prompt in the real game is still open for the right
    // one.
    GameContext wrong = game.Context;
    EXPECT_THROW(wrong.ResolveAssignDamageEffect(prompt, {{attacker, stranger, TargetType::Card, 3, {}}}, {}),
                 zub::InvalidOperationError);
    // All 3 go to the second blocker, although 2 would kill it: the answer may waste damage and
    // may leave a blocker unhurt, against the proposal.
    game.Context.ResolveAssignDamageEffect(prompt, {{attacker, blockers[1], TargetType::Card, 3, {}}}, {});
    EXPECT_EQ(game.Phase(), Cur_MainPhase);
    EXPECT_EQ(game.Zone(blockers[0]), CardLocation::InPlay);
    EXPECT_EQ(game.Zone(blockers[1]), CardLocation::Discard);
}

TEST(DamageSplit, OfAnEventOffersOneAmountPerTarget) {
    HandMadeGame game;
    const int first = game.AddChampion(1, 1, 5), second = game.AddChampion(1, 1, 2);
    const auto effect = std::make_shared<AssignDamageEffect>();
    // Three amounts for two possible targets; the prompt must cut them down to two, one for each.
    effect->Sources = {2, 2, 2};
    const auto location = std::make_shared<TargetSelectorLoc>();
    location->Player = {TargetSelectorPlayerEnum::Opponent};
    location->Loc = {CardLocation::InPlay};
    const auto selector = std::make_shared<TargetSelector>();
    selector->Locs = {location};
    effect->TargetSelector = selector;
    const int event = game.Add(game.Event(effect), 0, CardLocation::Hand);
    game.Context.PlayCard(event, {}, false);
    ASSERT_TRUE(game.State().ResolvingTriggers());
    // The cast throws if the waiting prompt is of another kind. The result refers into the queue,
    // so it is read before the answer is given.
    const auto& prompt = dynamic_cast<const AssignDamageEffectInfo&>(*game.State().EffectsQueue()[0]);
    EXPECT_EQ(prompt.Sources.size(), 2u);
    // For an event no split is proposed; the player starts from nothing.
    EXPECT_THAT(prompt.Assignments, IsEmpty());
    // The event itself is the source of both hits. Defense 5 survives its 2 damage, and defense 2
    // does not.
    game.Context.ResolveAssignDamageEffect(
        prompt.Id, {{event, first, TargetType::Card, 2, {}}, {event, second, TargetType::Card, 2, {}}}, {});
    EXPECT_EQ(game.Card(first).Damage(game.State()), 2);
    EXPECT_EQ(game.Zone(second), CardLocation::Discard);
    // The event had to wait for the answer and reaches the discard pile only after its effect is
    // done.
    EXPECT_EQ(game.Zone(event), CardLocation::Discard);
    EXPECT_EQ(game.Phase(), Cur_MainPhase);
}

/*
 * Checks how a game begins, what the phase texts tell each player, and how the prompts of a play
 * can be followed without playing it. The start tests use either a seeded game that has already
 * begun or one from unstartedGame, which they start themselves with a board setup. The phase test
 * puts a game into one phase after another and reads the texts for both seats. The prompt test
 * follows the data from a listed action to its first prompt and on to the next one, while the real
 * game stays as it was.
 */
#include "engine/effects/Mulligan.h"
#include "engine/GamePhase.h"
#include "engine/PhaseInfo.h"
#include "support/HandMadeGame.h"
#include "support/RandomPlayer.h"

#include <gmock/gmock.h>

using namespace QueltServerCore;
using ::testing::ElementsAre;

namespace {

// Keeps the order of the deck, so comparing two results compares the shuffles and not just the
// contents.
std::vector<std::string> deckOf(const GameState& state, int playerId) {
    std::vector<std::string> names;
    for (const GameCard& card : state.GetCards(CardLocation::Deck, playerId))
        names.push_back(card.StringId());
    return names;
}

// A random game comes back already started, so this one takes only its configuration and players
// and puts them into a new state. The caller has to start the result itself.
GameContext unstartedGame() {
    GameContext game = NewRandomGame(1, GameType::Realtime);
    GameState state(zub::ZubRandom(1), game.State.Config(), RealCards().Repository,
                    [](const std::string&) { return false; });
    return GameContext(std::move(state), game.State.Players());
}

} // namespace

TEST(GameStart, DealsOpeningHandsAndOffersTheMulliganToTheSecondPlayer) {
    const GameContext game = NewRandomGame(7, GameType::Realtime);
    const GameState& state = game.State;
    for (int player : {0, 1}) {
        // Five cards in hand and 25 in the deck make 30 for each player, so the deal has neither
        // lost nor added a card.
        EXPECT_EQ(state.CountCards(CardLocation::Hand, player), 5);
        EXPECT_EQ(state.CountCards(CardLocation::Deck, player), 25);
        EXPECT_EQ(state.GetPlayer(player).Gold, 1);
    }
    EXPECT_EQ(state.InitiativePlayerId(), state.CurrentPlayerId());
    // The initiative is with the beginning player, yet the waiting mulligan has to be answered by
    // the other one.
    EXPECT_EQ(state.ResolvingPlayerId(), state.NextPlayerId());
    EXPECT_EQ(state.EffectsQueue().at(0)->Description, Mulligan().Description());
    const std::vector<LoggerItem> log = state.Log();
    ASSERT_EQ(log.size(), 2u);
    EXPECT_EQ(log[0].Text, "Game started!");
    EXPECT_EQ(log[1].Text, "Start of " + state.CurrentPlayer().Name() + "'s turn");
}

TEST(GameStart, FollowsFromTheSeed) {
    const GameContext first = NewRandomGame(7, GameType::AI), again = NewRandomGame(7, GameType::AI),
                      other = NewRandomGame(8, GameType::AI);
    EXPECT_EQ(deckOf(first.State, 1), deckOf(again.State, 1));
    // Equal seeds after the start show that both games also used up the same random numbers, so
    // they would go on alike.
    EXPECT_EQ(first.State.Random.Seed, again.State.Random.Seed);
    EXPECT_NE(deckOf(first.State, 1), deckOf(other.State, 1));
}

TEST(GameStart, APreparedBoardComesAfterTheFirstTurnHasBegun) {
    GameContext game = unstartedGame();
    BoardSetup setup;
    // This keeps the opening cards out of the hands, which the count of zero below relies on.
    setup.EmptyHands = true;
    setup.P1InPlay = {{"wolf_token", CardPosition::Expended}};
    game.StartGame2(*RealCards().Database, &setup);
    EXPECT_EQ(game.State.CountCards(CardLocation::Hand, 0), 0);
    const CardList inPlay = game.State.GetCards(CardLocation::InPlay);
    ASSERT_EQ(inPlay.size(), 1u);
    // The token keeps the position given in the setup, so nothing at the start of the turn may
    // prepare it after it was placed.
    EXPECT_EQ(inPlay[0].Position, CardPosition::Expended);
    EXPECT_EQ(inPlay[0].OwnerId, 0);
    // This way of starting writes nothing to the log, whereas a game from NewRandomGame begins
    // with two entries.
    EXPECT_EQ(game.State.LogSize(), 0u);
}

TEST(GameStart, WhatAlwaysHoldsOnAPreparedBoardHoldsFromTheStart) {
    // Both values run through the same board, because the strength must not depend on when the
    // champions are placed.
    for (const bool isSetUpLast : {false, true}) {
        GameContext game = unstartedGame();
        BoardSetup setup;
        setup.EmptyHands = isSetUpLast;
        setup.P1InPlay = {{"courageous_soul", CardPosition::Prepared}};
        // It is stronger while the other side has more champions.
        setup.P2InPlay = {{"wolf_token", CardPosition::Prepared}, {"wolf_token", CardPosition::Prepared}};
        game.StartGame(*RealCards().Database, &setup);
        const CardList souls = game.State.GetCards(
            CardLocation::InPlay, [](const GameCard& card) { return card.StringId() == "courageous_soul"; });
        ASSERT_EQ(souls.size(), 1u);
        // Two wolves face a single soul, so its condition is met and the bonus must be counted in
        // both runs.
        EXPECT_EQ(souls[0].CardData(game.State).Offense, 6) << isSetUpLast;
    }
}

TEST(PhaseInfo, TellsWhereAPassLeads) {
    struct Case {
        GamePhaseEnum Phase;
        bool FirstTime, ActionTaken;
        // The first pair is read for player 0 and the second for player 1, as the hand-made game
        // has player 0 as the current one.
        std::string Button, Text, OpponentsButton, OpponentsText; // for the current player, for the other one
    };
    using enum GamePhaseEnum;
    // This text comes back for a phase in which a pass leads nowhere, and the last row expects it
    // for both players.
    const std::string opponent = "opponent", pass = "Pass to",
                      never = "This value shouldn't be used anywhere";
    // In the end phase the action flag decides: without an action the pass leads to the next turn,
    // with one it goes back to the opponent. The main phase depends on the first visit in the same
    // way, since a later visit leads straight to the next turn.
    const Case cases[] = {
        {Cur_MainPhase, true, false, pass, opponent, pass, opponent},
        {Cur_MainPhase, false, false, pass, "next turn", "Start your turn", ""},
        {Opp_EndPhase, true, false, pass, "next turn", "Start your turn", ""},
        {Opp_EndPhase, true, true, pass, opponent, pass, opponent},
        {Attack_Cur_Events, false, false, pass, "Opp Declare Blockers", pass, "Your Declare Blockers"},
        {Attack_Opp_Events, true, true, pass, "Your Pre-Block Events", pass, "Opp Pre-Block Events"},
        {Block, true, false, pass, "Opp Post-Block Events", pass, "Your Post-Block Events"},
        {Block_Opp_Events, false, false, pass, "Your Assign Damage", pass, "Opp Assign Damage"},
        {Block_Cur_Events, true, true, pass, "Opp Post-Block Events", pass, "Your Post-Block Events"},
        {Deal_Damage_ResolveEffects, true, false, pass, never, pass, never},
    };
    for (const Case& test : cases) {
        HandMadeGame game;
        game.State().SetPhase(GamePhase::Get(Assign_Damage_Cur, true)); // so that each phase is a new one
        game.State().SetPhase(GamePhase::Get(test.Phase, test.FirstTime));
        game.State().ActionTaken = test.ActionTaken;
        const PhaseInfo info(game.Context, true);
        const std::string what = zub::ToText(test.Phase);
        EXPECT_EQ(info.GetNextPhaseButtonText(0), test.Button) << what;
        EXPECT_EQ(info.GetNextPhaseText(0), test.Text) << what;
        EXPECT_EQ(info.GetNextPhaseButtonText(1), test.OpponentsButton) << what;
        EXPECT_EQ(info.GetNextPhaseText(1), test.OpponentsText) << what;
    }
}

TEST(Prompts, OfAPlayCanBeLookedAheadAndCancelled) {
    HandMadeGame game;
    const auto location = std::make_shared<TargetSelectorLoc>();
    location->Player = {TargetSelectorPlayerEnum::Opponent};
    location->Loc = {CardLocation::InPlay};
    const auto selector = std::make_shared<TargetSelector>();
    // The selector accepts the opponent's cards in play, so the champion added for player 1 below
    // is a legal target.
    selector->Locs = {location};
    const auto first = std::make_shared<TargetedEffect>(), second = std::make_shared<TargetedEffect>();
    first->TargetSelector = second->TargetSelector = selector;
    // The chain makes the play ask twice. The second prompt can only be known once the first has
    // been answered.
    first->NextEffect = second;
    first->Text = "first";
    second->Text = "second";
    const int target = game.AddChampion(1, 1, 1);
    const int event = game.Add(game.Event(first), 0, CardLocation::Hand);

    const std::vector<ActionCard> actions = game.Context.GetActionCards(false);
    ASSERT_EQ(actions.at(0).Effects.size(), 1u);
    const EffectInfoPtr prompt = actions[0].Effects[0];
    EXPECT_EQ(prompt->Description, "first");
    // The prompt carries a state of its own in which the event is already being cast.
    EXPECT_EQ(prompt->CancelData->State->GetCard(event).Location, CardLocation::SpellCast);
    // For a cancelled play the reset action holds the hand as it was before, with the event still
    // in it.
    EXPECT_EQ(prompt->CancelData->ResetAction->Player.Hand->size(), 1u);

    const ResolveTargetedEffectMove answer(prompt->Id, {EffectTarget(target, TargetType::Card)});
    // The answer is worked out on the prompt's own state, which yields the second prompt without
    // touching the game.
    const std::vector<EffectInfoPtr> next = prompt->NextEffectInfo(*prompt->CancelData->State, answer);
    ASSERT_EQ(next.size(), 1u);
    EXPECT_EQ(next[0]->Description, "second");
    // In the real game the event has not left the hand, although two prompts have been looked at.
    EXPECT_EQ(game.Zone(event), CardLocation::Hand);
}

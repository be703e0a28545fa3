/*
 * Plays turns on hand-made games and checks what a pass, the end of a turn and a draw do to
 * players, cards and queues. Control moves by calls to Pass: from the main phase to the other
 * player's response, and from there back or on to the next turn. Each test whose turn switches
 * fills the next player's deck first, because the new turn draws a card and drawing from an empty
 * deck ends the game. Test effects write into local lists, which makes the order of resolution
 * visible.
 */
#include "engine/effects/EffectContext.h"
#include "engine/effects/EffectsExtension.h"
#include "support/HandMadeGame.h"

#include <gmock/gmock.h>

using namespace QueltServerCore;
using ::testing::ElementsAre;
using enum GamePhaseEnum;

namespace {

EffectPtr nothing() {
    return std::make_shared<TestEffect>([](GameContext&, const EffectContext&) {});
}

} // namespace

TEST(Turn, PassesToTheResponseAndThenToTheOtherPlayersTurn) {
    HandMadeGame game;
    game.FillDeck(1, 3);
    // Added after the filling, so it lies on top and is the one card the new turn must draw.
    const int top = game.Add(game.Champion(2, 2), 1, CardLocation::Deck);
    const int blocker = game.AddChampion(1, 1, 1);
    GameCard expended = game.Card(blocker);
    expended.Position = CardPosition::Expended;
    // The position was changed on a copy, so the card has to be written back before the game sees
    // it.
    game.State().SetCard(expended);
    // The two buffs end at different moments, one at the start of a turn and one at the end. Both
    // must be gone once the turn has switched.
    game.Give(blocker, PropertyId::Deploying, BuffTiming::TillStartOfTurn);
    game.Give(blocker, PropertyId::Blitz, BuffTiming::TillEndOfTurn);
    game.State().EditPlayer(1).TurnNumber = 1;
    // The starting values differ from the expected ones, so each change shows: gold goes from 0 to
    // 1, and player 1's EvilGold from 3 to 0.
    game.State().EditPlayer(0).Gold = 0;
    game.State().EditPlayer(1).EvilGold = 3;

    game.Context.Pass();
    EXPECT_EQ(game.Phase(), Opp_EndPhase);
    EXPECT_EQ(game.State().InitiativePlayerId(), 1);

    game.Context.Pass();
    EXPECT_EQ(game.Phase(), Cur_MainPhase);
    EXPECT_EQ(game.State().CurrentPlayerId(), 1);
    EXPECT_EQ(game.State().InitiativePlayerId(), 1);
    EXPECT_EQ(game.Player(1).TurnNumber, 2);
    EXPECT_EQ(game.Player(0).Gold, 1);
    EXPECT_EQ(game.Player(1).Gold, 1);
    EXPECT_EQ(game.Player(1).EvilGold, 0);
    EXPECT_THAT(game.IdsIn(CardLocation::Hand, 1), ElementsAre(top));
    EXPECT_EQ(game.Card(blocker).Position, CardPosition::Prepared);
    EXPECT_FALSE(game.Card(blocker).Is(game.State(), PropertyId::Deploying));
    EXPECT_FALSE(game.Card(blocker).Is(game.State(), PropertyId::Blitz));
}

TEST(Turn, AResponseLeadsBackToTheMainPhaseOnce) {
    HandMadeGame game;
    game.FillDeck(1, 1);
    const int event = game.Add(game.Event(nothing()), 1, CardLocation::Hand);
    game.Context.Pass();
    game.Context.PlayCard(event, {}, false);
    // Clears what the played card has shown, so that the check below sees only what the pass adds.
    game.Context.ClearActions();
    game.Context.Pass();
    // The response did something, so the first player gets the main phase back instead of losing
    // the turn.
    EXPECT_EQ(game.Phase(), Cur_MainPhase);
    EXPECT_EQ(game.State().InitiativePlayerId(), 0);
    EXPECT_EQ(game.Shown().back(), "StatusTextAction");
    // Nothing new happens, so there is nothing to respond to again.
    game.Context.Pass();
    EXPECT_EQ(game.State().CurrentPlayerId(), 1);
}

TEST(Turn, APassForTheWholeTurnLastsUntilTheTurnSwitches) {
    HandMadeGame game;
    game.FillDeck(1, 1);
    game.State().EditPlayer(1).PassType = PassEnum::Turn;
    // One pass is enough here, because player 1 has already given up the response. Otherwise it
    // takes two.
    game.Context.Pass();
    EXPECT_EQ(game.State().CurrentPlayerId(), 1);
    // The setting must not outlast the switch, or player 1 would also pass through the turn that
    // has just begun.
    EXPECT_EQ(game.Player(1).PassType, PassEnum::Normal);
}

TEST(Turn, TheGamePassesByItselfForAPlayerWhoCanDoNothing) {
    HandMadeGame game(GameType::AI);
    game.FillDeck(1, 1);
    // Player 1 has no card to respond with, so in this game type the second pass needs no call.
    game.Context.Pass();
    EXPECT_EQ(game.State().CurrentPlayerId(), 1);
}

TEST(Turn, AHandAboveSevenIsDiscardedDownBeforeDelayedEffectsAndTheSwitch) {
    HandMadeGame game;
    game.FillDeck(1, 1);
    std::vector<int> hand;
    for (int i = 0; i < 9; ++i) hand.push_back(game.Add(game.Champion(1, 1), 0, CardLocation::Hand));
    std::vector<std::string> order;
    // The effect is queued before the trigger but expected after it, so the order must come from
    // the kind of queue and not from the order of adding.
    for (auto queue : {EffectQueueEnum::DelayedEndOfTurnEffect, EffectQueueEnum::DelayedEndOfTurnTrigger})
        EffectsExtension::AddEffect(
            game.Context,
            std::make_shared<TestEffect>([&order, queue](GameContext& context, const EffectContext&) {
                // The hand size at the moment of running shows on which side of the discard each
                // entry resolves.
                order.push_back(zub::ToText(queue) + " with " +
                                std::to_string(context.State.CountCards(CardLocation::Hand, 0)));
            }),
            nullptr, 0, queue);
    game.Context.Pass();
    game.Context.Pass();
    ASSERT_TRUE(game.State().ResolvingTriggers());
    const auto* prompt = dynamic_cast<const TargetedEffectInfo*>(game.State().EffectsQueue()[0].get());
    ASSERT_TRUE(prompt);
    // Nine cards are two above the limit of seven, so exactly two must be chosen, neither fewer
    // nor more.
    EXPECT_EQ(prompt->MinTargets, 2);
    EXPECT_EQ(prompt->MaxTargets, 2);
    EXPECT_EQ(prompt->Targets.size(), 9u);
    EXPECT_EQ(prompt->Description, "Hand size too big");

    // The prompt belongs to the queue that this call resolves, so the pointer is not used again
    // afterwards.
    game.Context.ResolveTargetedEffect(prompt->Id, CardTargets({hand[0], hand[4]}), {}, false);
    // The trigger still sees all nine cards, while the effect waits until two have been discarded.
    EXPECT_THAT(order, ElementsAre("DelayedEndOfTurnTrigger with 9", "DelayedEndOfTurnEffect with 7"));
    EXPECT_EQ(game.State().CurrentPlayerId(), 1);
    EXPECT_EQ(game.Zone(hand[4]), CardLocation::Discard);
}

TEST(Drawing, FromAnEmptyDeckWinsAndLeavesTheHandAsItWas) {
    HandMadeGame game;
    game.FillDeck(0, 1);
    // Two cards are asked of a deck that holds one. The draw ends the game as a whole, so even the
    // card that was there does not reach the hand.
    game.Context.DrawCards(0, 2);
    EXPECT_EQ(game.State().WinnerId(), 0);
    EXPECT_EQ(game.State().EndGameReason(), EndGameReason::DeckEmpty);
    EXPECT_TRUE(game.IdsIn(CardLocation::Hand, 0).empty());
    EXPECT_TRUE(game.Shown().empty());
}

TEST(Drawing, TakesTheTopAndTriggersOncePerCardAfterAllAreDrawn) {
    HandMadeGame game;
    game.FillDeck(0, 3);
    // The ids run from the bottom to the top, so the first draw takes deck[2] and the second
    // deck[1].
    const std::vector<int> deck = game.IdsIn(CardLocation::Deck, 0);
    std::vector<int> handSizes;
    CardDefinition& watcher = game.Champion(1, 1);
    watcher.Abilities = {
        Trigger(TriggerTime::YouDrawACard,
                std::make_shared<TestEffect>([&](GameContext& context, const EffectContext&) {
                    handSizes.push_back(context.State.CountCards(CardLocation::Hand, 0));
                }))};
    // The ability holds its effect as const, so the test casts that away to set the flag before
    // the card comes into play.
    const_cast<Effect&>(*watcher.Abilities[0]->Effect).Stackable = true;
    game.Add(watcher, 0, CardLocation::InPlay);
    game.Context.DrawCards(0, 2);
    EXPECT_THAT(game.IdsIn(CardLocation::Hand, 0), ElementsAre(deck[2], deck[1]));
    // Both triggers count two cards. Had one run between the draws, the first entry would be 1.
    EXPECT_THAT(handSizes, ElementsAre(2, 2));
    // The two cards travel in a single move action, not in one action for each card.
    EXPECT_THAT(game.Shown(), ElementsAre("SetPlayerAction", "MoveCardsAction"));
}

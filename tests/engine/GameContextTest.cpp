/*
 * Checks the rules a game context keeps on small hand-made games: who begins, how recorded view
 * actions replace one another, and what a card may do. Two helpers build players and view actions
 * from short notations, so that a whole scenario fits in one table row. The table tests build a
 * new game for each row, so nothing recorded or changed in one row can reach the next. The tests
 * prepare the state first and then ask the context, since its answers depend on phase, zone and
 * pending effects.
 */
#include "support/HandMadeGame.h"

#include <gmock/gmock.h>

using namespace QueltServerCore;
using ::testing::ElementsAre;

namespace {

GamePlayer seat(int id, bool isFirst) {
    GamePlayer::Identity identity;
    identity.PlayerId = id;
    GamePlayer player(identity, 20);
    player.IsFirst = isFirst;
    return player;
}

// A refresh of these cards, written as their ids; "!" before an id puts the card into combat, "move" is a
// move.
ViewActionPtr viewAction(const std::string& text) {
    if (text == "move")
        return std::make_shared<MoveCardsAction>(std::vector<CardData>{}, MoveCardReason::Draw);
    std::vector<CardData> cards;
    for (char sign : text) {
        if (sign == '!') continue;
        // Each remaining character is one card, so ids are limited to a single digit: "78" becomes
        // one action that refreshes cards 7 and 8.
        CardData& card = cards.emplace_back();
        card.Id = sign - '0';
        // The check looks at the start of the whole text, so a leading "!" marks every card in it
        // and not just the one behind the sign.
        if (text[0] == '!') card.Properties.set(std::size_t(PropertyId::Attacker));
    }
    return std::make_shared<SetCardsAction>(cards);
}

} // namespace

TEST(GameContext, AMarkedPlayerBeginsWithoutADrawElseOneDrawDecides) {
    HandMadeGame game;
    GameState state = game.State();
    state.Random.Seed = 1; // the first number is 41
    GameContext marked(state, {seat(0, false), seat(1, true)});
    // The mark on seat 1 decides alone, and the unchanged seed shows that no random number was
    // used up.
    EXPECT_EQ(marked.State.CurrentPlayerId(), 1);
    EXPECT_EQ(marked.State.Random.Seed, 1);

    GameContext drawn(state, {seat(0, false), seat(1, false)});
    // With no mark the number picks the seat by its remainder: 41 % 2 is 1, so player 1 begins.
    EXPECT_EQ(drawn.State.CurrentPlayerId(), 41 % 2);
    // A separate generator moved on by one number must end at the same seed, which proves that
    // exactly one draw was made.
    zub::ZubRandom once(1);
    once.NextInt();
    EXPECT_EQ(drawn.State.Random.Seed, once.Seed);
}

// Scripted games can make tokens without end.
TEST(GameContext, MapsHoldAnyNumberOfCards) {
    CardsMap cards;
    // The count goes past 32,767, the largest signed 16-bit number, and the ids looked up below
    // lie on both sides of that border.
    constexpr int count = 33'000;
    for (int id = 0; id < count; ++id) cards.Add(GameCard::EventCard("Token", id));
    // Taking out the first card checks that the others are still found under their own ids
    // afterwards.
    cards.Remove(0);
    for (int id : {1, 32'767, 32'768, count - 1}) {
        ASSERT_TRUE(cards.Find(id)) << id;
        EXPECT_EQ(cards.Find(id)->Id, id);
    }
}

TEST(GameContext, OnlyTheNewestRefreshOfACardIsShownUnlessSomethingMovedBetween) {
    struct Case {
        std::vector<std::string> Recorded;
        std::vector<int> Left; // indices of those that stay
    };
    // In the second row the 7 at index 0 gives way to the one at index 2, while the 8 between them
    // stays, which leaves 1 and 2.
    const Case cases[] = {
        {{"7", "7", "7"}, {2}},          {{"7", "8", "7"}, {1, 2}},
        {{"7", "move", "7"}, {0, 1, 2}}, {{"78", "7"}, {0, 1}}, // a refresh of several cards stays
        {{"7", "!8", "7"}, {0, 1, 2}},                          // combat is a barrier
        {{"7", "!7", "7"}, {1, 2}},                             // which itself replaces what is older
    };
    for (const Case& test : cases) {
        HandMadeGame game;
        std::vector<ViewActionPtr> actions;
        for (const std::string& text : test.Recorded) {
            actions.push_back(viewAction(text));
            game.Context.AddAction(actions.back());
        }
        std::vector<ViewActionPtr> expected;
        for (int index : test.Left) expected.push_back(actions[std::size_t(index)]);
        // This compares shared pointers, so the very same action objects must remain, in the order
        // they were recorded.
        EXPECT_EQ(game.Context.Actions(), expected) << ::testing::PrintToString(test.Recorded);
    }
}

TEST(GameContext, AReplacedRefreshDoesNotComeBackWhenTheNewerOneHasBeenShown) {
    HandMadeGame game;
    for (const char* text : {"7", "8", "7"}) game.Context.AddAction(viewAction(text));
    const std::vector<ViewActionPtr> shown = game.Context.Actions();
    // Here the list holds 8 and the newer 7. Taking out that 7 must leave only the 8, so the older
    // 7 has to be gone for good and not just hidden.
    game.Context.RemoveAction(shown.back());
    EXPECT_THAT(game.Context.Actions(), ::testing::ElementsAre(shown.front()));
}

TEST(GameContext, ListsWhatTheInitiativePlayerMayDoZoneByZone) {
    HandMadeGame game;
    const int inPlay = game.AddChampion(0, 1, 1);
    // The other side's champion must not show up in the list, which is why two entries are
    // expected from three cards.
    game.AddChampion(1, 1, 1);
    const int inHand = game.Add(game.Champion(1, 1), 0, CardLocation::Hand);
    const std::vector<ActionCard> cards = game.Context.GetActionCards(true);
    ASSERT_EQ(cards.size(), 2u);
    // The hand comes before the cards in play, although the card in play was added first.
    EXPECT_EQ(cards[0].Id, inHand);
    EXPECT_TRUE(cards[0].CanPlay);
    EXPECT_EQ(cards[1].Id, inPlay);
    EXPECT_TRUE(cards[1].CanAttack);
    EXPECT_FALSE(cards[1].CanPlay);

    // While an effect waits to be resolved, neither playing nor attacking is offered, so the list
    // becomes empty.
    game.State().SetResolvingTriggers(EffectQueueEnum::Normal, 0, {std::make_shared<EffectInfo>()});
    EXPECT_TRUE(game.Context.GetActionCards(true).empty());
}

TEST(GameContext, WhatACardMayDoDependsOnPhasePositionAndProperties) {
    struct Case {
        const char* What;
        GamePhaseEnum Phase;
        CardLocation Zone;
        std::vector<PropertyId> Properties;
        CardPosition Position;
        bool CanPlay, CanAttack;
    };
    using enum PropertyId;
    using enum GamePhaseEnum;
    const auto prepared = CardPosition::Prepared, expended = CardPosition::Expended;
    // Two rows lift a limit by a property: Ambush allows a play from the hand in a response, and
    // Blitz allows an attack in spite of Deploying.
    const Case cases[] = {
        {"hand, main phase", Cur_MainPhase, CardLocation::Hand, {}, prepared, true, false},
        {"hand, response", Opp_EndPhase, CardLocation::Hand, {}, prepared, false, false},
        {"ambush, response", Opp_EndPhase, CardLocation::Hand, {Ambush}, prepared, true, false},
        {"in play", Cur_MainPhase, CardLocation::InPlay, {}, prepared, false, true},
        {"expended", Cur_MainPhase, CardLocation::InPlay, {}, expended, false, false},
        {"deploying", Cur_MainPhase, CardLocation::InPlay, {Deploying}, prepared, false, false},
        {"deploying blitz", Cur_MainPhase, CardLocation::InPlay, {Deploying, Blitz}, prepared, false, true},
        {"in play, combat", Attack_Cur_Events, CardLocation::InPlay, {}, prepared, false, false},
    };
    for (const Case& test : cases) {
        HandMadeGame game;
        GameCard card = game.Card(game.Add(game.Champion(1, 1, test.Properties), 0, test.Zone));
        // Only this local copy gets the position. It is enough, because the copy itself is handed
        // to the query and is not read from the state again.
        card.Position = test.Position;
        game.State().SetPhase(GamePhase::Get(test.Phase, true));
        const ActionCard actions = game.Context.GetActionCard(card, true);
        EXPECT_EQ(actions.CanPlay, test.CanPlay) << test.What;
        EXPECT_EQ(actions.CanAttack, test.CanAttack) << test.What;
    }
}

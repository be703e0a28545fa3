/*
 * Plays the draft rules on plain values, from the deal to the last round, and checks which picks
 * they refuse. Each round goes through NextRound, which takes a state and both picks and returns
 * the next state. The long game also feeds the moves of the first player into the view state,
 * which has to arrive at the same piles as the full state. The last test covers the JSON form of a
 * move.
 */
#include "foundation/ObjectExtensions.h"
#include "online/gloamdraft/core/DraftUiGameState.h"
#include "online/gloamdraft/core/GloamDraftLogic.h"

#include <gmock/gmock.h>

using namespace quelt;
using testing::ElementsAre;
using testing::IsEmpty;
using Logic = GloamDraftLogic;
using Ids = Logic::Ids;
using Type = GloamDraftMoveType;

namespace {

// The names count on from first: cards(4, 5) gives c5, c6, c7 and c8.
Ids cards(int count, int first = 0) {
    Ids ids;
    for (int i = first; i < first + count; ++i) ids.push_back("c" + std::to_string(i));
    return ids;
}

// Replaces chance by the lowest allowed number, so the cards are dealt in pool order: c0 to c4 go
// to the first player and c5 to c9 to the second.
int inOrder(int min, int) {
    return min;
}

GloamDraftMoveData send(Ids ids) {
    return {Type::send, std::move(ids)};
}

// A legal pick for the hand. value() throws where the rules know no count for a hand of this size,
// so such a hand stops the test.
GloamDraftMoveData firstOf(const GloamDraftMoveData& hand) {
    const auto count = Logic::GetSelectCardsCount(hand.Cards.size());
    return send(Ids(hand.Cards.begin(), hand.Cards.begin() + count.value()));
}

// An empty text means that the pick was accepted. Exceptions of other types pass through and fail
// the test.
std::string errorOf(const Ids& sent, const Ids& hand) {
    try {
        Logic::CheckMove(send(sent), {Type::receive, hand});
        return "";
    } catch (const GloamDraftMoveException& error) {
        return error.Message();
    }
}

} // namespace

TEST(DraftRules, HandsCrossTheTableAndTheRestBurns) {
    const GloamDraftGameState dealt = Logic::Start(cards(10), &inOrder);
    EXPECT_EQ(dealt.Player1.LastReceiveMove->Cards, cards(5));
    EXPECT_EQ(dealt.Player2.LastReceiveMove->Cards, cards(5, 5));

    // The first player keeps c2 and passes four cards; in return comes the hand of the second
    // player without c9, which is c5 to c8.
    const GloamDraftGameState passed = Logic::NextRound(dealt, send({"c2"}), send({"c9"}));
    EXPECT_THAT(passed.Player1.Deck, ElementsAre("c2"));
    EXPECT_THAT(passed.Player1.PassedCards, ElementsAre("c0", "c1", "c3", "c4"));
    EXPECT_EQ(passed.Player1.LastReceiveMove->Cards, cards(4, 5));
    EXPECT_THAT(passed.Player2.LastReceiveMove->Cards, ElementsAre("c0", "c1", "c3", "c4"));

    // The deck follows the order of the pick, c8 before c5. The two cards left of each hand burn,
    // and with the pool of ten used up the draft is over.
    const GloamDraftGameState burned = Logic::NextRound(passed, send({"c8", "c5"}), send({"c0", "c4"}));
    EXPECT_THAT(burned.Player1.Deck, ElementsAre("c2", "c8", "c5"));
    EXPECT_THAT(burned.Player1.BurnedCards, ElementsAre("c6", "c7"));
    EXPECT_THAT(burned.Player2.Deck, ElementsAre("c9", "c0", "c4"));
    EXPECT_TRUE(Logic::IsEnded(burned));
    // Nothing has changed what came before.
    EXPECT_EQ(Logic::NextRound(dealt, send({"c2"}), send({"c9"})), passed);
}

TEST(DraftRules, TenRoundsMakeDecksOfThirty) {
    // A round uses ten cards, so 100 last for ten rounds. In each of them a player keeps 1 + 2
    // cards, passes 4 and burns 2, which makes the 30, 40 and 20 below.
    GloamDraftGameState state = Logic::Start(cards(100), &inOrder);
    // The player's own view keeps step.
    DraftUiGameState seen = DraftUiGameState().Execute(*state.Player1.LastReceiveMove);
    while (!Logic::IsEnded(state)) {
        EXPECT_EQ(seen.Round(), Logic::GetRound(state));
        const GloamDraftMoveData pick = firstOf(*state.Player1.LastReceiveMove);
        state = Logic::NextRound(state, pick, firstOf(*state.Player2.LastReceiveMove));
        // The view must take the pick before the next hand, as a player would hear them. The
        // dereference needs a receive move even after the last pick.
        seen = seen.Execute(pick).Execute(*state.Player1.LastReceiveMove);
    }
    // The full state has counted on past the last round, while the view stays at the tenth.
    EXPECT_EQ(Logic::GetRound(state), 11);
    EXPECT_EQ(seen.Round(), 10);
    EXPECT_EQ(seen.CurrentState, DraftUiStateEnum::Ended);
    EXPECT_THAT(state.CardPool, IsEmpty());
    for (const GloamDraftPlayer& player : {state.Player1, state.Player2}) {
        EXPECT_EQ(player.Deck.size(), 30u);
        EXPECT_EQ(player.PassedCards.size(), 40u);
        EXPECT_EQ(player.BurnedCards.size(), 20u);
    }
    EXPECT_EQ(seen.DraftedCards, state.Player1.Deck);
    EXPECT_EQ(seen.PassedCards, state.Player1.PassedCards);
    EXPECT_EQ(seen.BurnedCards, state.Player1.BurnedCards);
}

TEST(DraftRules, WrongPicksAreRefused) {
    EXPECT_EQ(errorOf({"c0"}, cards(5)), "");
    EXPECT_EQ(errorOf({"c0", "c3"}, cards(4)), "");
    // Three cards out of five are wrong in number as well, so this message shows that the cards
    // are looked up before they are counted.
    EXPECT_EQ(errorOf({"x", "y", "z"}, cards(5)), "Sent cards not in receive");
    // Two is the right number for a hand of four; the repeated card alone makes the pick wrong.
    EXPECT_EQ(errorOf({"c0", "c0"}, cards(4)), "Sent cards not in receive") << "it is there only once";
    EXPECT_EQ(errorOf({"c0", "c1"}, cards(5)), "Sent 2 rcv 5");
    EXPECT_EQ(errorOf({}, cards(4)), "Sent 0 rcv 4");
    EXPECT_EQ(errorOf({"c0"}, cards(3)), "Sent 1 rcv 3");
    EXPECT_THROW(DraftUiGameState().Execute(send(cards(3))), zub::ArgumentError);
}

TEST(DraftRules, MovesAreWrittenAsTheServerDoes) {
    const auto move = zub::ObjectExtensions::DeSerializeJson<GloamDraftMoveData>(
        R"({"moveType": 0, "cards": ["gorm", "reset"]})");
    EXPECT_EQ(move, send({"gorm", "reset"}));
    // Names are read in camel case but written with a capital first letter, so the text does not
    // come back as it was read. The type goes out as its number.
    EXPECT_EQ(zub::ObjectExtensions::SerializeJson(move), R"({"MoveType":0,"Cards":["gorm","reset"]})");
}

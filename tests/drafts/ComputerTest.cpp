/*
 * Checks how the computer player scores cards in a draft, first on a small table of scores written
 * for the purpose and then on the real one. Parse turns the text into an AI, EvaluateCard scores
 * one card by what a player has drafted and passed, and Evaluate picks the best of a hand. The
 * last test plays a draft through its queue of moves: read a move, answer it with the callback it
 * carries, read the next.
 */
#include "cards/CardDatabaseV2.h"
#include "cards/XmlLoaders.h"
#include "online/gloamdraft/core/DraftAiGame.h"
#include "online/gloamdraft/core/DraftPool.h"

#include <gmock/gmock.h>
#include <set>

using namespace quelt;
using QueltServerCore::OrvelXmlLoader;
using testing::SizeIs;
using Ids = std::vector<std::string>;

namespace {

// A category may list cards by name or by id: "Gorm, the Great" matches gorm__the_great, with
// small letters and an underscore for the comma and for each space. A modifierType may be a number
// or a name.
constexpr const char* scores = R"({
    "categories": {"fires": ["Flame Strike", "Gorm, the Great", "lash"]},
    "cards": [
        {"card": "plain", "score": 10, "mods": []},
        {"card": "like_plain", "score": 10, "mods": []},
        {"card": "drafted", "score": 10, "mods": [{"modifier": 3, "modifierType": 0, "category": "fires"}]},
        {"card": "passed", "score": 10, "mods": [{"modifier": 3, "modifierType": "Passed", "category": "fires"}]},
        {"card": "late", "score": 0, "mods": [{"modifier": 2, "modifierType": "RoundDeduction", "category": "fires"}]},
        {"card": "flame_strike", "score": 1, "mods": []},
        {"card": "lash", "score": 1, "mods": []},
        {"card": "gorm__the_great", "score": 1,
         "mods": [{"modifier": 5, "modifierType": "FutureDrafts", "category": "fires"}]}
    ]})";

// Gives an empty text when nothing is thrown. Errors of another type pass through and fail the
// test.
std::string errorOf(const std::function<void()>& action) {
    try {
        action();
        return "";
    } catch (const zub::ArgumentError& error) {
        return error.Message();
    }
}

} // namespace

TEST(DraftComputer, ScoresFollowWhatWasDrafted) {
    const GloamDraftAI ai = GloamDraftAIParser::Parse(scores);
    struct Row {
        const char* Card;
        Ids Deck, Passed;
        float Score;
    };
    // Two fires in the deck make 10 + 2 * 3 = 16 for drafted, and two passed ones do the same for
    // passed. For late, going from one lash to four adds 18. In the last row the modifier belongs
    // to the drafted card: two copies of gorm__the_great lift lash to 1 + 2 * 5 = 11.
    const Row rows[] = {
        {"plain", {"lash"}, {"lash"}, 10},
        {"drafted", {"flame_strike", "lash", "plain"}, {"lash"}, 16},
        {"passed", {"lash"}, {"lash", "gorm__the_great", "plain"}, 16},
        {"late", {"lash"}, {}, -12},
        {"late", {"lash", "lash", "lash", "lash"}, {}, 6},
        {"lash", {"gorm__the_great", "gorm__the_great"}, {}, 11},
    };
    for (const Row& row : rows) {
        GloamDraftPlayer player;
        player.Deck = row.Deck;
        player.PassedCards = row.Passed;
        // The floats can be compared exactly, as the scores are small whole numbers.
        EXPECT_EQ(ai.EvaluateCard(row.Card, player, 3), row.Score) << row.Card;
    }
    // Like_plain and plain both score 10, and the first in the hand wins.
    EXPECT_EQ(ai.Evaluate({"lash", "like_plain", "plain"}, {}, 1), "like_plain");
}

TEST(DraftComputer, SaysWhatItDoesNotKnow) {
    const GloamDraftAI ai = GloamDraftAIParser::Parse(scores);
    EXPECT_EQ(errorOf([&] { ai.Evaluate({"plain", "reset"}, {}, 1); }), "reset not found");
    EXPECT_EQ(errorOf([] {
                  // An unknown category is reported while parsing, but an unknown card only when
                  // it is scored.
                  GloamDraftAIParser::Parse(
                      R"({"categories": {}, "cards": [{"card": "a", "mods": [{"category": "imps"}]}]})");
              }),
              "imps not found");
}

// A card without a score would end the draft in which it turns up.
TEST(DraftComputer, KnowsAllCards) {
    OrvelXmlLoader loader;
    const GloamDraftAI ai = GloamDraftAIParser::Parse(loader.LoadFile("OutputDraftCardsAI", "txt"));
    const Ids all = DraftCards(QueltServerCore::CardDatabaseV2(loader));
    // Makes sure that the loop below has cards to check.
    EXPECT_GE(all.size(), 100u);
    for (const std::string& card : all) EXPECT_NO_THROW(ai.EvaluateCard(card, {}, 1)) << card;
}

TEST(DraftComputer, PlaysAWholeDraft) {
    OrvelXmlLoader loader;
    DraftAiGame draft(loader);
    const auto init = std::get<DraftUiInitMove>(draft.ReceiveMove().value());
    EXPECT_EQ(init.OppName, "AI");
    int picks = 0;
    while (true) {
        // When no move is waiting, value() throws, so a draft that stalls ends the test instead of
        // looping for ever.
        const DraftUiMove next = draft.ReceiveMove().value();
        if (std::holds_alternative<DraftUiEndGameMove>(next)) break;
        const auto hand = std::get<DraftUiReceiveMove>(next);
        const bool isForOne = GloamDraftLogic::IsRecieve5(hand.Move);
        EXPECT_EQ(hand.InputMode, isForOne ? DraftUiInputMode::Send1 : DraftUiInputMode::Send2);
        // Nothing more comes until the player has picked.
        EXPECT_FALSE(draft.ReceiveMove());
        // A board that is built anew shows the same hand.
        draft.ShowAgain();
        EXPECT_EQ(std::get<DraftUiInitMove>(draft.ReceiveMove().value()).InitialGameState, hand.GameState);
        // Both repeated moves have to be read here, or the next read would get them in place of
        // the answer to the pick.
        EXPECT_EQ(std::get<DraftUiReceiveMove>(draft.ReceiveMove().value()).Move, hand.Move);

        Ids pick(hand.Move.Cards.begin(), hand.Move.Cards.begin() + (isForOne ? 1 : 2));
        hand.InputModeCallback(pick);
        const auto sent = std::get<DraftUiReceiveMove>(draft.ReceiveMove().value());
        // The pick comes back as a move of its own, with input switched off.
        EXPECT_EQ(sent.Move, GloamDraftMoveData(GloamDraftMoveType::send, pick));
        EXPECT_EQ(sent.InputMode, DraftUiInputMode::Null);
        ++picks;
    }
    // With one or two cards a pick, 30 cards in 20 picks means ten picks of each kind.
    EXPECT_EQ(picks, 20);
    const GloamDraftGameState& end = draft.FinalState();
    std::set<std::string> both(end.Player1.Deck.begin(), end.Player1.Deck.end());
    both.insert(end.Player2.Deck.begin(), end.Player2.Deck.end());
    EXPECT_THAT(end.Player1.Deck, SizeIs(30));
    // A set drops duplicates, so 60 entries mean that no card was drafted twice.
    EXPECT_THAT(both, SizeIs(60));
}

// Whole games with the real cards, played by two players who do anything that is allowed.
#include "engine/GamePhase.h"
#include "support/RandomPlayer.h"

#include <gtest/gtest.h>

using namespace QueltServerCore;

namespace {

// Puts the state into one line of text, so that a failed comparison shows where two games differ.
// The next effect id and the seed reveal a run that made other effects or draws even when players
// and cards agree.
std::string fingerprint(const GameState& state) {
    std::string text = zub::ToText(state.Phase().Name()) + " " + std::to_string(state.PeekNextEffectId()) +
                       " " + std::to_string(state.Random.Seed);
    for (const GamePlayer& player : state.Players())
        text += " " + std::to_string(player.Health) + "/" + std::to_string(player.Gold);
    for (const GameCard& card : state.AllCards())
        text += " " + std::to_string(card.Id) + ":" + std::to_string(int(card.Location)) +
                std::to_string(int(card.Position));
    return text;
}

} // namespace

TEST(RandomGames, EndByTheRulesAndLookAheadSeesTheSame) {
    int moves = 0;
    for (int seed = 1; seed <= 60; ++seed) {
        // Odd seeds play as AI games and even ones as real-time games, 30 of each.
        GameContext game = NewRandomGame(seed, seed % 2 ? GameType::AI : GameType::Realtime);
        RandomPlayer players(seed);
        // Declared outside the try block so that the handler can still describe the move that
        // failed.
        GameMovePtr move;
        int count = 0;
        try {
            // The limit turns a game that never ends into a failure below instead of a test that
            // hangs.
            for (; !game.State.GameEnded() && count < 5000; ++count) {
                move = players.NextMove(game);
                GameContext quiet = game;
                // The copy runs the same move without recording view actions. It must reach the
                // same state, or looking ahead would foresee another game than the one played.
                quiet.RecordsActions = false;
                move->Execute(quiet);
                game = move->ProcessMove(game);
                ASSERT_EQ(fingerprint(quiet.State), fingerprint(game.State)) << seed << " " << move->Kind();
                game.ClearActions();
            }
        } catch (const std::exception& error) {
            FAIL() << "seed " << seed << ", move " << count << ", " << move->GetDescription(game.State)
                   << ": " << error.what();
        }
        EXPECT_TRUE(game.State.GameEnded()) << "seed " << seed << " stands still";
        moves += count;
    }
    RecordProperty("moves", moves);
}

// Whole games of computer players with the real cards.
#include "ai/LegalMoves.h"
#include "ai/SimulatedGame.h"
#include "ai/VaskAi2.h"
#include "cards/XmlLoaders.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using namespace QueltServerCore;

namespace {

// The cards are loaded on the first call and then shared by all tests here. The static variable
// hides the function of the same name, so the return hands out the variable.
const CardLibrary& library() {
    static const CardLibrary library(std::make_shared<OrvelXmlLoader>());
    return library;
}

// The first name plays as player 0 and the second as player 1, which the tests rely on when they
// compare WinnerId().
SimulatedGame newGame(int seed, const std::string& first, const std::string& second) {
    Scenario start;
    start.Seed = seed;
    start.GameType = GameType::AI;
    start.Players = {{.Name = "Ann", .IsAi = true}, {.Name = "Bob", .IsAi = true}};
    return SimulatedGame(std::move(start), library(), {first, second});
}

// No problem becomes an empty text, so a failed comparison with "" prints the move and what went
// wrong there.
std::string textOf(const std::optional<SimulatedGame::Problem>& problem) {
    return problem ? "move " + std::to_string(problem->Move) + ": " + problem->Text : "";
}

} // namespace

TEST(WholeGames, AreTheSameFromTheirMovesAndFromASnapshot) {
    for (int seed = 1; seed <= 12; ++seed) {
        // Seeds 3, 6, 9 and 12 put a random player first; the other eight games are search against
        // search.
        SimulatedGame game = newGame(seed, seed % 3 ? "search" : "random", "search");
        game.Play(true);
        ASSERT_EQ(textOf(game.Failure()), "") << "seed " << seed;
        EXPECT_EQ(textOf(game.Verify()), "") << "seed " << seed;
    }
}

TEST(WholeGames, CanBeginWithCardsOnTheTable) {
    Scenario start;
    start.GameType = GameType::Campaign;
    start.Players = {{.Name = "Ann"}, {.Name = "Wolf", .IsAi = true}};
    start.Board = BoardSetup{false, {}, {{"wolf_token", CardPosition::Prepared}}};
    SimulatedGame game(std::move(start), library());
    game.Play(true);
    EXPECT_EQ(textOf(game.Verify()), "");
}

TEST(WholeGames, CanBePlayedByEveryKindOfPlayer) {
    const std::string script = QUELT_SOURCE_DIR "/tools/quelt-sim/simple.lua";
    // Far below what they usually win, 19 and 28 of 30: every new card deals them other decks.
    const std::pair<std::string, int> players[] = {{"VaskAi", 9}, {"NewQueltAi", 22}, {script, 22}};
    for (const auto& [player, leastWins] : players) {
        int wins = 0;
        // The player under test sits in seat 0 throughout, so a win is a WinnerId() of 0, and the
        // comparison adds 1 or nothing.
        for (int seed = 1; seed <= 30; ++seed) {
            SimulatedGame game = newGame(seed, player, "random");
            game.Play(true);
            ASSERT_EQ(textOf(game.Failure()), "") << player << ", seed " << seed;
            // Failed decisions are counted apart from Failure(), so a game that came through
            // without a failure still fails the test if a player could not decide.
            EXPECT_EQ(game.FailedDecisions().size(), 0u) << player << ", seed " << seed;
            EXPECT_EQ(textOf(game.Verify()), "") << player << ", seed " << seed;
            wins += game.State().WinnerId() == 0;
        }
        EXPECT_GE(wins, leastWins) << player;
    }
}

TEST(WholeGames, TheSearchBeatsARandomPlayer) {
    int wins = 0;
    for (int seed = 1; seed <= 60; ++seed) {
        // The searcher changes seats with each seed, 30 games in each, so that going first cannot
        // account for the result.
        const int searcher = seed % 2;
        SimulatedGame game =
            newGame(seed, searcher == 0 ? "search" : "random", searcher == 1 ? "search" : "random");
        game.Play();
        wins += game.State().WinnerId() == searcher;
    }
    EXPECT_GE(wins, 57); // 95 of 100
}

TEST(WholeGames, DecidingLeavesTheGameAsItWas) {
    SimulatedGame game = newGame(5, "search", "search");
    const GameContext start = game.Record().Begun(library());
    GameContext now = start;
    for (int i = 0; i < 30; ++i) {
        // State and number of actions are noted before the decision and compared before the move
        // is carried out. A search that worked on the real game instead of a copy would show up
        // here.
        const auto before = DescribeState(now.State);
        const std::size_t shown = now.Actions().size();
        const GameMovePtr move = VaskAi2(now.State).NextMove(now);
        ASSERT_EQ(DescribeState(now.State), before); // the game's random generator included
        ASSERT_EQ(now.Actions().size(), shown);
        now = move->ProcessMove(now);
    }
}

// Whoever runs a computer player can always go on with the first legal move.
TEST(WholeGames, EndAlsoWithTheSimplestMovesOnly) {
    for (int seed = 1; seed <= 10; ++seed) {
        GameContext game = newGame(seed, "random", "random").Record().Begun(library());
        game.RecordsActions = false;
        int moves = 0;
        // The limit turns a game that never ends into a failure instead of a hanging test. A game
        // that ends on its 1000th move still passes, since the state is asked and not the count.
        for (; !game.State.GameEnded() && moves < 1000; ++moves) LegalMoves::First(game)->Execute(game);
        EXPECT_TRUE(game.State.GameEnded()) << "seed " << seed;
    }
}

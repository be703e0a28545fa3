// What a computer player's decision costs, and the moves and games of which it is made.
#include "ai/RandomAi.h"
#include "ai/VaskAi2.h"
#include "cards/XmlLoaders.h"
#include "engine/GameMove.h"
#include "engine/Scenario.h"

#include <benchmark/benchmark.h>

using namespace QueltServerCore;

namespace {

GameContext newGame(int seed) {
    // Built on the first call and shared by all later games, so a new game doesn't build the card
    // library again.
    static const CardLibrary library(std::make_shared<OrvelXmlLoader>());
    Scenario start;
    start.Seed = seed;
    start.GameType = GameType::AI;
    start.Players = {{.Name = "Ann", .IsAi = true}, {.Name = "Bob", .IsAi = true}};
    return start.Begun(library, false);
}

// Some positions of one game, each with the move that follows.
std::vector<std::pair<GameContext, GameMovePtr>> positions() {
    std::vector<std::pair<GameContext, GameMovePtr>> result;
    GameContext game = newGame(3);
    while (!game.State.GameEnded()) {
        GameMovePtr move = VaskAi2(game.State).NextMove(game);
        // The pair copies the game before the move changes it, so each move stays next to the
        // position for which it was chosen.
        result.emplace_back(game, move);
        move->Execute(game);
    }
    return result;
}

void oneMove(benchmark::State& state) {
    const auto game = positions();
    std::size_t i = 0;
    for (auto _ : state) {
        const auto& [position, move] = game[i++ % game.size()];
        // Execute changes the game, and the same position returns once i has gone through the
        // whole list, so only a copy may be played on. The time of that copy is part of the
        // result.
        GameContext copy = position;
        move->Execute(copy);
        benchmark::DoNotOptimize(copy);
    }
}
BENCHMARK(oneMove)->Unit(benchmark::kMicrosecond);

void oneDecision(benchmark::State& state) {
    const auto game = positions();
    std::size_t i = 0;
    for (auto _ : state) {
        const GameContext& position = game[i++ % game.size()].first;
        benchmark::DoNotOptimize(VaskAi2(position.State).NextMove(position));
    }
}
BENCHMARK(oneDecision)->Unit(benchmark::kMicrosecond);

void oneRandomGame(benchmark::State& state) {
    int seed = 0;
    std::int64_t moves = 0;
    for (auto _ : state) {
        GameContext game = newGame(++seed);
        RandomAi player(seed);
        // The time includes setting up each game, and seeds run 1, 2, 3 and so on in every run. As
        // a rate, the counter shows moves per second, not their sum.
        for (; !game.State.GameEnded(); ++moves) player.NextMove(game)->Execute(game);
    }
    state.counters["moves"] = benchmark::Counter(double(moves), benchmark::Counter::kIsRate);
}
BENCHMARK(oneRandomGame)->Unit(benchmark::kMicrosecond);

} // namespace

BENCHMARK_MAIN();

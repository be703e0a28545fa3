// What the rules cost: computer players try thousands of moves for every decision.
#include "../tests/support/HandMadeGame.h"

#include <benchmark/benchmark.h>

using namespace QueltServerCore;

namespace {

// The middle of a game: full decks, five cards in each hand, four champions on each side.
struct MiddleGame : HandMadeGame {
    // Each round of the inner loops overwrites the ids, so Fighter[player] ends as the last of
    // that player's four champions.
    MiddleGame() {
        Context.RecordsActions = false;
        for (int player : {0, 1}) {
            FillDeck(player, 25);
            for (int i = 0; i < 5; ++i) Hand = Add(playable(), player, CardLocation::Hand);
            for (int i = 0; i < 4; ++i) Fighter[player] = AddChampion(player, 2, 3);
        }
        // After the loop Hand is a card of player 1, so it is set once more, to the first card in
        // the hand of player 0.
        Hand = IdsIn(CardLocation::Hand, 0).front();
    }

    int Hand = 0;
    int Fighter[2] = {};

private:
    CardDefinition playable() {
        CardDefinition card = Champion(2, 2, {PropertyId::FactionEvil});
        card.GoldCost = 1;
        return card;
    }
};

// The yardstick for playCard, wholeTurn and combat: they start every iteration with the same copy,
// so subtract this time to get the cost of the rules alone.
void copyState(benchmark::State& state) {
    MiddleGame game;
    for (auto _ : state) {
        GameContext copy = game.Context;
        benchmark::DoNotOptimize(copy);
    }
}
BENCHMARK(copyState);

void playCard(benchmark::State& state) {
    MiddleGame game;
    for (auto _ : state) {
        GameContext copy = game.Context;
        copy.PlayCard(game.Hand, {}, false);
        benchmark::DoNotOptimize(copy);
    }
}
BENCHMARK(playCard);

void wholeTurn(benchmark::State& state) {
    MiddleGame game;
    for (auto _ : state) {
        GameContext copy = game.Context;
        copy.Pass();
        copy.Pass();
        benchmark::DoNotOptimize(copy);
    }
}
BENCHMARK(wholeTurn);

// A champion of player 0 attacks and one of player 1 blocks. The order matters: two passes lie
// between the two declarations, and two more follow the block.
void combat(benchmark::State& state) {
    MiddleGame game;
    for (auto _ : state) {
        GameContext copy = game.Context;
        copy.DeclareAttackers({game.Fighter[0]}, false);
        copy.Pass();
        copy.Pass();
        copy.DeclareBlockers({game.Fighter[1]});
        copy.Pass();
        copy.Pass();
        benchmark::DoNotOptimize(copy);
    }
}
BENCHMARK(combat);

// Asks the shared game directly, without a copy, so nothing needs to be subtracted here.
void actionCards(benchmark::State& state) {
    MiddleGame game;
    for (auto _ : state) benchmark::DoNotOptimize(game.Context.GetActionCards(true));
}
BENCHMARK(actionCards);

} // namespace

BENCHMARK_MAIN();

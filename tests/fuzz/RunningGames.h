#pragma once

#include "engine/GamePhase.h"
#include "engine/Scenario.h"
#include "support/RandomPlayer.h"

#include <nlohmann/json.hpp>

namespace QueltServerCore {

// Some positions from games with the real cards: opening hands, main phases, combats, all kinds of prompts.
inline const std::vector<GameContext>& RunningGames() {
    static const std::vector<GameContext> games = [] {
        std::vector<GameContext> found;
        for (int seed = 1; seed <= 24; ++seed) {
            GameContext game = NewRandomGame(seed, seed % 2 ? GameType::AI : GameType::Realtime);
            RandomPlayer players(seed);
            for (int i = 0; i < seed * 6 && !game.State.GameEnded(); ++i) {
                if (i % 16 == 0) found.push_back(game);
                game = players.NextMove(game)->ProcessMove(game);
                game.ClearActions();
            }
        }
        return found;
    }();
    return games;
}

// Goes on with anything that is allowed. Whatever state a game is in, playing on may fail but not crash.
inline void PlayOn(GameContext game, int moves) {
    RandomPlayer players(1);
    try {
        for (int i = 0; i < moves && !game.State.GameEnded(); ++i)
            game = players.NextMove(game)->ProcessMove(game);
        DescribeState(game.State);
        DescribeActions(game);
    } catch (const std::exception&) {
    }
}

} // namespace QueltServerCore

#pragma once

#include "engine/GamePhase.h"
#include "engine/Scenario.h"
#include "support/RandomPlayer.h"

#include <map>
#include <nlohmann/json.hpp>
#include <typeinfo>

namespace QueltServerCore {

// The phase and the kinds of the prompts: what decides which moves make sense.
inline std::string KindOf(const GameState& state) {
    std::string kind = zub::ToText(state.Phase().Name());
    for (const EffectInfoPtr& prompt : state.EffectsQueue()) {
        const EffectInfo& info = *prompt;
        kind += typeid(info).name();
    }
    return kind;
}

// Positions from games with the real cards, a few of each kind.
inline const std::vector<GameContext>& RunningGames() {
    static const std::vector<GameContext> games = [] {
        std::vector<GameContext> found;
        std::map<std::string, int> counts;
        for (int seed = 1; seed <= 20; ++seed) {
            GameContext game = NewRandomGame(seed, seed % 2 ? GameType::AI : GameType::Realtime);
            RandomPlayer players(seed);
            while (!game.State.GameEnded()) {
                if (++counts[KindOf(game.State)] <= 4) found.push_back(game);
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

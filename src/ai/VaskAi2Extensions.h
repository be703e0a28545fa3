#pragma once

#include "ai/GameContextInput.h"

namespace QueltServerCore {

class GameContext;
class GamePhase;

// What the search player asks of a game.
struct VaskAi2Extensions {
    static bool IsAttackersDeclared(const GamePhase& phase);
    static bool IsBlockersDeclared(const GamePhase& phase);
    // What the game waits for from this player; null when it does not wait for this one.
    static GameContextInputPtr GetInput(const GameContext& context, int playerId);
};

} // namespace QueltServerCore

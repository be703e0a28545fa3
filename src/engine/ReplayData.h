#pragma once

#include "engine/GameMove.h"
#include "engine/GameState.h"

#include <string>
#include <vector>

namespace QueltServerCore {

// Where a board begins: a state, and the moves since then that it still has to show.
struct ReplayData {
    GameState State;
    std::vector<GameMovePtr> Moves;
    std::string Error; // empty unless a replay failed
};

} // namespace QueltServerCore

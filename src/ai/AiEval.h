#pragma once

#include "ai/IQueltAi.h"
#include "engine/GameState.h"

namespace QueltServerCore {

// A move that the search has rated, with the position by which it was rated.
struct AiEval {
    float StateValue;
    GameMovePtr Move;
    GameState State;
};

} // namespace QueltServerCore

#pragma once

#include "ai/IQueltAi.h"
#include "engine/GameState.h"

#include <optional>

namespace QueltServerCore {

// A move that the search has rated, with the position by which it was rated.
struct AiEval {
    float StateValue;
    GameMovePtr Move;
    GameState State;
    // For moves that end the turn: how good the next one looks as it begins.
    std::optional<float> NextTurnValue;

    bool IsBetterThan(const AiEval& other) const {
        return StateValue > other.StateValue ||
               (StateValue == other.StateValue && NextTurnValue && other.NextTurnValue &&
                *NextTurnValue > *other.NextTurnValue);
    }
};

} // namespace QueltServerCore

#pragma once

#include "ai/IQueltAi.h"

#include <optional>

namespace QueltServerCore {

// A move that the search has rated.
struct AiEval {
    float StateValue = 0;
    GameMovePtr Move;
    // For moves that end the turn: how good the next one looks as it begins.
    std::optional<float> NextTurnValue;

    bool IsBetterThan(const AiEval& other) const {
        return StateValue > other.StateValue ||
               (StateValue == other.StateValue && NextTurnValue && other.NextTurnValue &&
                *NextTurnValue > *other.NextTurnValue);
    }
};

} // namespace QueltServerCore

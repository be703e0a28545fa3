#pragma once

#include "ai/VaskAi2StateEval.h"

namespace QueltServerCore {

// Another evaluator for the search player, with the same weights and the same worth of champions. It counts
// each unspent gold of an attacker, and the defender's health once more as the combat will leave it.
class VaskAi1StateEval : public VaskAi2StateEval {
public:
    float EvalState(const GameState& state, int playerId) override;
    std::string DebugEvalState(const GameState& state, int playerId) override;
};

} // namespace QueltServerCore

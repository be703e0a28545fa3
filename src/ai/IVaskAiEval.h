#pragma once

#include <string>

namespace QueltServerCore {

class GameState;
struct GameCard;

// Rates positions for the search player. An evaluator serves one search at a time.
class IVaskAiEval {
public:
    virtual ~IVaskAiEval() = default;
    // The worth of one champion in play.
    virtual float GetInPlayCardPoints(const GameCard& champion, const GameState& state) = 0;
    // The worth of a position for a player; higher is better.
    virtual float EvalState(const GameState& state, int playerId) = 0;
    // The same, told term by term.
    virtual std::string DebugEvalState(const GameState& state, int playerId) = 0;
};

} // namespace QueltServerCore

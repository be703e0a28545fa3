#pragma once

#include "ai/IQueltAi.h"

namespace QueltServerCore {

class GameState;

// Plays by the rules of OldQueltAi: it attacks when these tell so, else it tries the power and the card that
// they favour on a copy of the game, and takes what leaves it no worse off.
class NewQueltAi : public IQueltAi {
public:
    GameMovePtr NextMove(const GameContext& context) override;

    // What a position is worth to the player who must act.
    static float EvaluateState(const GameState& state);
    // The same after the move, once all prompts that it raises are answered.
    static float EvaluateMoveResult(const GameMove& move, const GameContext& context);
};

} // namespace QueltServerCore

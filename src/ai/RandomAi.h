#pragma once

#include "ai/IQueltAi.h"
#include "foundation/ZubRandom.h"

namespace QueltServerCore {

// Does anything that is allowed: a measure for other players, and a test of the rules. It draws from a
// generator of its own, so that the game's is left to the rules.
class RandomAi : public IQueltAi {
public:
    explicit RandomAi(int seed) : random_(seed) {}
    GameMovePtr NextMove(const GameContext& context) override;

private:
    zub::ZubRandom random_;

    GameMovePtr act(const GameContext& context);
};

} // namespace QueltServerCore

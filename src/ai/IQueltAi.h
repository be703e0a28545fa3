#pragma once

#include <memory>

namespace QueltServerCore {

class GameContext;
class GameMove;
using GameMovePtr = std::shared_ptr<const GameMove>;

// A computer player. Asked only when it must act; never changes the game that it is shown.
class IQueltAi {
public:
    virtual ~IQueltAi() = default;
    virtual GameMovePtr NextMove(const GameContext& context) = 0;
};

} // namespace QueltServerCore

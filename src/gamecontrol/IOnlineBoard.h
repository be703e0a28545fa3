#pragma once

#include "engine/GameMove.h"

#include <string>
#include <vector>

namespace quelt {

class OnlineGameItem;

// Implemented by what runs online games on a board.
class IOnlineBoard {
public:
    virtual ~IOnlineBoard() = default;
    // The number of the game against another player that is on the board; empty when there is none.
    virtual std::string GetGameId() const = 0;
    // That game runs against the clock.
    virtual bool HasClocks() const = 0;
    // Once for each board: the game with the moves played so far, each with its sender. While streaming, the
    // local player only watches.
    virtual void StartGame(const OnlineGameItem& game, const std::vector<QueltServerCore::GameMovePtr>& moves,
                           bool streamingMode) = 0;
};

} // namespace quelt

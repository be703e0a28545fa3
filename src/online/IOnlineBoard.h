#pragma once

namespace quelt {

// Implemented by what runs online games on a board.
class IOnlineBoard {
public:
    virtual ~IOnlineBoard() = default;
    // The game on the board is one against another player.
    virtual bool HoldsOnlineGame() const = 0;
};

} // namespace quelt

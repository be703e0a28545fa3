#pragma once

#include <string>

namespace quelt {

// Implemented by what runs online games on a board.
class IOnlineBoard {
public:
    virtual ~IOnlineBoard() = default;
    // The number of the game against another player that is on the board; empty when there is none.
    virtual std::string GetGameId() const = 0;
};

} // namespace quelt

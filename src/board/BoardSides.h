#pragma once

#include <string>

namespace quelt {

class Battleboard;

// Whether a player of the game is the one who sits at this screen. Before the board has been set up, nobody
// is.
bool IsLocalPlayer(const Battleboard& board, int playerId);
// Empty when there is no such player yet.
std::string PlayerName(const Battleboard& board, int playerId);

} // namespace quelt

#pragma once

#include <string>

namespace QueltServerCore {
struct PhaseInfo;
}

namespace quelt {

class Battleboard;

// Whether a player of the game is the one who sits at this screen. Before the board has been set up, nobody
// is.
bool IsLocalPlayer(const Battleboard& board, int playerId);
// Empty when there is no such player yet.
std::string PlayerName(const Battleboard& board, int playerId);
// What happens now, as a rich text: "Marla: Main Phase".
std::string PhaseSentence(const Battleboard& board, const QueltServerCore::PhaseInfo& phase,
                          int actingPlayerId);

} // namespace quelt

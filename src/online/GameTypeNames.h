#pragma once

#include "client/OnlineGameType.h"

#include <string>

namespace quelt {

// For players.
std::string ReadableName(OnlineGameType gameType);
// What the game server wants to know of a match that is to be made.
std::string MatchData(OnlineGameType gameType);

} // namespace quelt

#pragma once

#include "Games.h"

namespace standin {

// Counts for players how their games end, in each kind of games by itself.
void CountLevels(Games& games, Accounts& accounts);

} // namespace standin

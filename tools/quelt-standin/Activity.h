#pragma once

#include "Arena.h"
#include "Challenges.h"
#include "Queue.h"

namespace standin {

// The list of all that goes on for a player.
void RegisterActivity(Calls& calls, Matches& matches, Queue& queue, Challenges& challenges, Arena& arena,
                      Chests& chests);

} // namespace standin

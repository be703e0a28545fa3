#pragma once

#include "Challenges.h"
#include "Queue.h"

namespace standin {

// The list of all that goes on for a player.
void RegisterActivity(Calls& calls, Matches& matches, Queue& queue, Challenges& challenges);

} // namespace standin

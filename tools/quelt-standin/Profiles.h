#pragma once

#include "Accounts.h"

namespace standin {

// What players see of themselves and of each other: profiles, friends, leaderboards.
void RegisterProfiles(Calls& calls, Accounts& accounts);

} // namespace standin

#pragma once

#include "Calls.h"

namespace standin {

// Avatars, playmats and foils.
void RegisterCosmetics(Calls& calls);

} // namespace standin

#pragma once

#include "Calls.h"

namespace standin {

// Avatars and playmats.
void RegisterCosmetics(Calls& calls);

} // namespace standin

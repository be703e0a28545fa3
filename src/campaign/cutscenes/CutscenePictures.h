#pragma once

#include "platform/core/Pump.h"

#include <functional>
#include <string>

namespace quelt {

// Reads the pictures that a cutscene's template names in the background, so that making it holds up no frame.
// Calls `then` when all are there, which may be at once.
void ReadCutscene(const std::string& name, const platform::StillThere& owner, std::function<void()> then);

} // namespace quelt

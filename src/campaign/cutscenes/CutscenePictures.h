#pragma once

#include "platform/core/Pump.h"

#include <functional>
#include <string>

namespace quelt {

// Reads the pictures of a cutscene, named by its template, in the background: made at once, it would hold up
// the frame. Then, or at once when all of them are known, it can be made.
void ReadCutscene(const std::string& name, const platform::StillThere& owner, std::function<void()> then);

} // namespace quelt

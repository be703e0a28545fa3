#pragma once

namespace quelt {

// Makes all classes of the game known to scene files. Once, at the start.
void RegisterComponents();

} // namespace quelt

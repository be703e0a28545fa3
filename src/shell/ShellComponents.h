#pragma once

namespace quelt {

// Makes the components of this folder and those below it known to scene files.
void RegisterShellComponents();

} // namespace quelt

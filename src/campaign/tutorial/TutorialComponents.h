#pragma once

namespace quelt {

// Makes the components of the tutorials known to scene files.
void RegisterTutorials();

} // namespace quelt

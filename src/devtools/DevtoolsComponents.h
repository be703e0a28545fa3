#pragma once

namespace quelt {

// Makes the components of this folder known to scene files.
void RegisterDevtools();

} // namespace quelt

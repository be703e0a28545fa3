#pragma once

namespace quelt {

// Makes the tools for developers known to scene files.
void RegisterDevtools();

} // namespace quelt

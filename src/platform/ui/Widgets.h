#pragma once

namespace platform {

// Makes the components of the user interface known to scene files.
void RegisterWidgets();

} // namespace platform

#pragma once

namespace quelt {

// Makes the classes of the lobby and the settings known to scene files.
void RegisterScreens();

} // namespace quelt

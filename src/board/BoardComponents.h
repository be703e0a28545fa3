#pragma once

namespace quelt {

// Makes the board and everything on it known to scene files.
void RegisterBoard();

} // namespace quelt

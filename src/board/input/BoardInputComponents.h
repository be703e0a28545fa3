#pragma once

namespace quelt {

// Makes the classes of the board's input known to scene files.
void RegisterBoardInput();

} // namespace quelt

#pragma once

namespace quelt {

// Makes the board itself, its input modes, its log and its clocks known to scene files.
void RegisterBoardFlow();

} // namespace quelt

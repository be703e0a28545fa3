#pragma once

namespace zub {

// The last call of main: keeps the settings, flushes the output and ends the program at once. No static
// object is destroyed, because a background thread may be in the middle of using it.
[[noreturn]] void EndProgram(int status);

} // namespace zub

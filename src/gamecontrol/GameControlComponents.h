#pragma once

namespace quelt {

// Makes the components known with which games on this device are set up. Call it once at the start.
void RegisterGameControlComponents();

} // namespace quelt

#pragma once

namespace quelt {

// Whether the screen may go dark when nothing is touched. At the start the desktop decides.
class ScreenSleep {
public:
    static bool IsAllowed();
    // False keeps it awake.
    static void SetAllowed(bool isAllowed);
};

} // namespace quelt

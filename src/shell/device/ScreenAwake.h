#pragma once

namespace quelt {

// Keeps the screen from going dark as long as it lives. While there is none, the desktop decides.
class ScreenAwake {
public:
    ScreenAwake();
    ~ScreenAwake();
    ScreenAwake(const ScreenAwake&) = delete;
    ScreenAwake& operator=(const ScreenAwake&) = delete;
};

} // namespace quelt

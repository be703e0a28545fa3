#pragma once

#include "platform/core/scene/Geometry.h"

namespace platform {
class Window;
}

namespace quelt {

// How the player wants the picture: its size, whether it fills the screen, and how much is drawn.
struct DisplayOptions {
    // 1280 x 800 unless a screen knows better.
    static inline constexpr platform::Vector2 DefaultResolution{1280, 800};

    static void StoreResolution(int width, int height);
    static void StoreFullScreen(bool isFullScreen);
    static void StoreQuality(int level);

    // Gives the window what has been stored.
    static void Apply(platform::Window& window, platform::Vector2 defaultResolution = DefaultResolution);
    // At the start of the program: everything as it was left. A size or state that was never chosen stays the
    // desktop's.
    static void Restore(platform::Window& window);
};

} // namespace quelt

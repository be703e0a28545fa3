#pragma once

#include "platform/core/scene/Geometry.h"

namespace platform {
class Window;
}

namespace quelt {

// How the player wants the picture: its size, whether it fills the screen, and how much is drawn. What he
// chooses holds at once and after the next start, but a quality only then.
struct DisplayOptions {
    // For the window, and for the picture in full screen.
    static void ChooseResolution(platform::Window& window, int width, int height);
    // The picture gets the resolution that the player has chosen, else the default one, else the display's.
    static void ChooseFullScreen(platform::Window& window, bool isFullScreen,
                                 platform::Vector2 defaultResolution = {});
    static void StoreQuality(int level);

    // At the start of the program. What was never chosen stays as it is.
    static void RestoreWindow(platform::Window& window);
    static void RestoreQuality();
};

} // namespace quelt

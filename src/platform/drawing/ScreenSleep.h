#pragma once

struct SDL_Window;

namespace platform {

// Whether the desktop may blank the screen on which this window lies when nothing is touched.
void SetScreenSleep(SDL_Window* window, bool isAllowed);

} // namespace platform

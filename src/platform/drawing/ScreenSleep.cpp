// A file of its own: the names of X11's headers get in the way of others.
#include "platform/drawing/ScreenSleep.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_syswm.h>
#include <X11/extensions/scrnsaver.h>

void platform::SetScreenSleep(SDL_Window* window, bool isAllowed) {
    if (!isAllowed) return SDL_DisableScreenSaver();
    SDL_EnableScreenSaver();
    // Where no service of the desktop keeps the screen awake, SDL asks the X server itself, but never takes
    // that back.
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version)
    if (SDL_GetWindowWMInfo(window, &info) && info.subsystem == SDL_SYSWM_X11)
        XScreenSaverSuspend(info.info.x11.display, False);
}

/*
 * Reads and sets the sleep flag of the current window directly. Without a user interface, sleep
 * counts as allowed and a change is dropped.
 */
#include "shell/device/ScreenSleep.h"

#include "platform/drawing/Window.h"
#include "platform/ui/UserInterface.h"

namespace quelt {

bool ScreenSleep::IsAllowed() {
    return !platform::UserInterface::Exists() || platform::UserInterface::Current().Window().IsSleepAllowed();
}

void ScreenSleep::SetAllowed(bool isAllowed) {
    if (platform::UserInterface::Exists())
        platform::UserInterface::Current().Window().SetSleepAllowed(isAllowed);
}

} // namespace quelt

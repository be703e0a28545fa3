#include "shell/device/ScreenSleep.h"

#include "platform/drawing/Window.h"
#include "platform/ui/UserInterface.h"

namespace quelt {

namespace {

bool isSleepAllowed = true;

} // namespace

bool ScreenSleep::IsAllowed() {
    return isSleepAllowed;
}

void ScreenSleep::SetAllowed(bool isAllowed) {
    isSleepAllowed = isAllowed;
    if (platform::UserInterface::Exists())
        platform::UserInterface::Current().Window().SetSleepAllowed(isAllowed);
}

} // namespace quelt

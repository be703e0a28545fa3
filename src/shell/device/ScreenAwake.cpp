/*
 * Counts the living ScreenAwake objects and tells the window only when the first one appears or
 * the last one goes, so overlapping holders don't undo each other.
 */
#include "shell/device/ScreenAwake.h"

#include "platform/drawing/Window.h"
#include "platform/ui/UserInterface.h"

namespace quelt {

namespace {

int count = 0;

void tellWindow() {
    if (platform::UserInterface::Exists())
        platform::UserInterface::Current().Window().SetSleepAllowed(count == 0);
}

} // namespace

ScreenAwake::ScreenAwake() {
    if (++count == 1) tellWindow();
}

ScreenAwake::~ScreenAwake() {
    if (--count == 0) tellWindow();
}

} // namespace quelt

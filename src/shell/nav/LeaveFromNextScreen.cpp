/*
 * Carries a player's wish to leave over to the screen that is opening. The top item of the stack
 * has no scene until that screen wakes, so a routine on the manager's helper waits for it and then
 * asks the guards.
 */
#include "shell/nav/LeaveFromNextScreen.h"

#include "shell/nav/Nav2Manager.h"
#include "shell/nav/Nav2ManagerHelper.h"

namespace quelt {

namespace {

zub::Routine leaveFromNext(IQuitGuard::Leaving leaving) {
    const auto screens = Nav2Manager::Instance();
    // Every push or pop raises this count; a change while waiting drops the leaving.
    const int pushes = screens->Pushes();
    while (!screens->TopItem().Scene) co_await zub::NextFrame();
    co_await zub::NextFrame(); // it begins
    // Else he is on his way already.
    if (pushes == screens->Pushes() && IQuitGuard::AllAllowQuit(leaving)) leaving.Go();
}

} // namespace

void LeaveFromNextScreen(const IQuitGuard::Leaving& leaving) {
    if (Nav2Manager::Instance()->TopItem().Scene) return;
    Nav2Manager::Helper()->StartRoutine(leaveFromNext(leaving));
}

bool LeaveFromScreenBelow(const IQuitGuard::Leaving& leaving) {
    const auto screens = Nav2Manager::Instance();
    const bool isOnHisWay = !screens->TopItem().Scene;
    if (isOnHisWay) return leaving.IsTwiceEnough;
    screens->PopScreen();
    LeaveFromNextScreen(leaving);
    return false;
}

} // namespace quelt

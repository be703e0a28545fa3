/*
 * Leads the player to the online hub, to one game, or to the match of a notification. The static
 * methods go through LoginStarter first, then set up how many screens the next push replaces, and
 * only then open something. The hub's own instance takes over once its screen has been pushed, and
 * its StartScene connects the view, the network and the notifications.
 */
#include "online/PlayOnlineScreenStarter.h"

#include "net/login/LoginStarter.h"
#include "net/notifications/DefaultNotificationsFilter.h"
#include "online/hub/PlayOnlineNet.h"
#include "online/hub/PlayOnlineView.h"
#include "online/MatchOnItsWay.h"
#include "platform/core/scene/Bindings.h"
#include "shell/nav/Nav2Screen.h"

#include <algorithm>

namespace quelt {

using This = PlayOnlineScreenStarter;

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&This::_view>("_view")),
    platform::Required(zub::Field<&This::notificationHandler>("notificationHandler")),
    platform::Operation<&This::StartScene>("StartScene"),
};

// So many screens at the next push, but neither the lobby nor what lies below it.
void popAboveLobby(int screensToPop) {
    // With a Depth of 4 and the lobby at index 1, at most 4 - 1 - 1 = 2 screens may go, so a
    // request for 3 becomes 2. Without a lobby in the stack the index is 0, and the lowest screen
    // stays. The inner max keeps the upper bound from falling below 0, which std::clamp does not
    // allow.
    Nav2Manager& screens = *Nav2Manager::Instance();
    const auto& stack = screens.Stack();
    const auto found = std::ranges::find(stack, "LobbyScreen", &Nav2Manager::NavItem::Name);
    const int lobby = found == stack.end() ? 0 : static_cast<int>(found - stack.begin());
    screens.SetupPop(std::clamp(screensToPop, 0, std::max(0, screens.Depth() - 1 - lobby)));
}

} // namespace

const zub::MemberTable This::Members{"PlayOnlineScreenStarter", &Component::Members, members};

// This is static, so StartScene has to be called on the instance inside the pushed screen, not on
// the one that led here.
void This::Open(int screensToPop) {
    LoginStarter::WhenSignedIn([screensToPop] {
        popAboveLobby(screensToPop);
        PlayOnlineNet::ForgetSeen();
        Nav2Manager::Instance()->PushScreen(
            "PlayOnline2", [](Nav2Screen& screen) { screen.Owner().InChildren<This>()->StartScene(); });
    });
}

// The check comes after the sign-in and before the pop: for a game that is already on its way, no
// screen is removed.
void This::OpenOnlineGame(int gameId, int screensToPop) {
    LoginStarter::WhenSignedIn([gameId, screensToPop] {
        if (MatchOnItsWay::Is(OnlineMatch::Game(gameId))) return;
        popAboveLobby(screensToPop);
        PlayOnlineNet().StartGame(gameId);
    });
}

// Here the check comes before the sign-in, so a match that is already open does not ask for one.
void This::OpenMatch(int id, int screensToPop) {
    if (MatchOnItsWay::IsOpen(OnlineMatch::Either(id))) return;
    LoginStarter::WhenSignedIn([id, screensToPop] {
        popAboveLobby(screensToPop);
        PlayOnlineNet::StartMatch(id);
    });
}

// The same view goes to the controller and to the network object, which the controller gets as a
// shared pointer.
void This::StartScene() {
    controller_.Startup(_view, std::make_shared<PlayOnlineNet>(_view), notificationHandler);
}

} // namespace quelt

#include "online/PlayOnlineScreenStarter.h"

#include "client/LoginInfo.h"
#include "net/login/LoginStarter.h"
#include "platform/core/scene/SceneManager.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/InfoPopupV2.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <string>

namespace quelt {

namespace {

constexpr const char* lobby = "LobbyScreen";

// Only the start scene lies below the lobby itself. One that lies higher covers what the player was doing, a
// half-built deck maybe, and leads back to it.
constexpr std::size_t lobbyDepth = 2;

void tell(Nav2Screen& screen, const std::string& text, std::function<void()> onRead = {}) {
    const auto close = [&screen, onRead = std::move(onRead)] {
        if (onRead) onRead();
        if (screen.NavManager->Stack().size() > lobbyDepth) screen.PopScreen();
    };
    screen.Owner().InChildren<InfoPopupV2>(platform::Search::All)->Show("Play online", text, "OK", close);
}

// The lobby stands in for the screens of online games.
void showLobby(const std::string& text, int screensToPop) {
    const std::shared_ptr<Nav2Manager> manager = Nav2Manager::Instance();
    const Nav2Manager::NavItem& top = manager->TopItem();
    if (top.Name == lobby && top.Scene) return tell(*platform::Find<Nav2Screen>(), text);
    // A sign-in on the way has taken off screens, too. The start scene stays.
    manager->SetupPop(std::min(screensToPop, std::max(0, manager->Depth() - 1)));
    const int below = manager->Depth() - 1;
    if (below >= 0 && manager->Stack()[static_cast<std::size_t>(below)].Name == lobby) manager->SetupPop(1);
    // It is started again whenever the player comes back to it, and says this until he has read it.
    const auto isRead = std::make_shared<bool>(false);
    manager->PushScreen(lobby, [text, isRead](Nav2Screen& screen) {
        if (!*isRead) tell(screen, text, [isRead] { *isRead = true; });
    });
}

} // namespace

void PlayOnlineScreenStarter::Open(int screensToPop) {
    LoginStarter::WhenSignedIn([screensToPop] {
        showLobby("You are signed in as " + LoginInfo::Instance()->Username() +
                      ". Games against other players are still to come.",
                  screensToPop);
    });
}

void PlayOnlineScreenStarter::OpenOnlineGame(int gameId, int screensToPop) {
    LoginStarter::WhenSignedIn([gameId, screensToPop] {
        showLobby("Your game number " + std::to_string(gameId) +
                      " waits for you. Games against other players are still to come.",
                  screensToPop);
    });
}

} // namespace quelt

#include "online/PlayOnlineScreenStarter.h"

#include "client/LoginInfo.h"
#include "net/login/LoginStarter.h"
#include "platform/core/scene/SceneManager.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/InfoPopupV2.h"

#include <functional>
#include <memory>
#include <string>

namespace quelt {

namespace {

constexpr const char* lobby = "LobbyScreen";

void tell(Nav2Screen& screen, const std::string& text, std::function<void()> onOk = {}) {
    screen.Owner()
        .InChildren<InfoPopupV2>(platform::Search::All)
        ->Show("Play online", text, "OK", std::move(onOk));
}

// The lobby stands in for the screens of online games.
void showLobby(const std::string& text, int screensToPop) {
    const std::shared_ptr<Nav2Manager> manager = Nav2Manager::Instance();
    const Nav2Manager::NavItem& top = manager->TopItem();
    if (top.Name == lobby && top.Scene) return tell(*platform::Find<Nav2Screen>(), text);
    // Whoever was in the middle of something, such as building a deck, goes on with it.
    std::function<void()> goBack;
    if (screensToPop == 0 && manager->Depth() == std::ssize(manager->Stack()))
        goBack = [] { Nav2Manager::Instance()->PopScreen(); };
    // It is started again whenever the player comes back to it, and says this only once.
    const auto isTold = std::make_shared<bool>(false);
    manager->PopAndPushScreen(lobby, screensToPop, [text, isTold, goBack](Nav2Screen& screen) {
        if (!std::exchange(*isTold, true)) tell(screen, text, goBack);
    });
}

void openSignedIn(std::function<void()> open) {
    const platform::Handle<LoginInfo> session = LoginInfo::Instance();
    if (session && session->IsLoggedIn()) return open();
    LoginStarter::Open(std::move(open));
}

} // namespace

void PlayOnlineScreenStarter::Open(int screensToPop) {
    openSignedIn([screensToPop] {
        showLobby("You are signed in as " + LoginInfo::Instance()->Username() +
                      ". Games against other players are still to come.",
                  screensToPop);
    });
}

void PlayOnlineScreenStarter::OpenOnlineGame(int gameId, int screensToPop) {
    openSignedIn([gameId, screensToPop] {
        showLobby("Your game number " + std::to_string(gameId) +
                      " waits for you. Games against other players are still to come.",
                  screensToPop);
    });
}

} // namespace quelt

#include "online/NotifiedGames.h"

#include "client/IQuitGuard.h"
#include "gamecontrol/IOnlineBoard.h"
#include "online/PlayOnlineScreenStarter.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/SceneManager.h"

namespace quelt {

namespace {

const zub::Member openerMembers[] = {platform::Operation<&NotifiedGameOpener::Open>("Open")};

bool openGame(const ZubNotification& notification, int screensToPop) {
    const std::optional<int> game = notification.GameId();
    if (game) PlayOnlineScreenStarter::OpenMatch(*game, screensToPop);
    return game.has_value();
}

} // namespace

const zub::MemberTable NotifiedGameOpener::Members{"NotifiedGameOpener", &Component::Members, openerMembers};
const zub::MemberTable BattleboardNotificationHandler::Members{"BattleboardNotificationHandler",
                                                               &ZubNotificationHandler::Members};

void NotifiedGameOpener::Open(const ZubNotification& notification) {
    openGame(notification, 0);
}

bool BattleboardNotificationHandler::ReceiveNotification(const ZubNotification&) {
    const platform::Handle<IOnlineBoard> board = platform::Find<IOnlineBoard>();
    return board && !board->GetGameId().empty();
}

bool BattleboardNotificationHandler::ClickNotification(const ZubNotification& notification) {
    // The board and the screen from which it was opened.
    const auto open = [notification] { openGame(notification, 2); };
    // A move that is still on its way goes first.
    const std::optional<int> game = notification.GameId();
    if (game && !PlayOnlineScreenStarter::IsOpen(*game) && IQuitGuard::AllAllowQuit({"", "Play", open}))
        open();
    return game.has_value();
}

} // namespace quelt

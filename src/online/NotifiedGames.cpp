#include "online/NotifiedGames.h"

#include "client/IQuitGuard.h"
#include "gamecontrol/IOnlineBoard.h"
#include "online/MatchOnItsWay.h"
#include "online/PlayOnlineScreenStarter.h"
#include "online/queue/RtQueueMan.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/SceneManager.h"

namespace quelt {

namespace {

const zub::Member openerMembers[] = {platform::Operation<&NotifiedGameOpener::Open>("Open")};

// A move that is still on its way goes first, and so does what the player has not saved.
void openMatch(int id, int screensToPop) {
    if (MatchOnItsWay::IsOpen(OnlineMatch::Either(id))) return;
    const auto open = [=] { PlayOnlineScreenStarter::OpenMatch(id, screensToPop); };
    const bool comesBack = screensToPop == 0;
    if (IQuitGuard::AllAllowQuit({.Reason = "", .Button = "Play", .Go = open, .ComesBack = comesBack}))
        open();
}

} // namespace

const zub::MemberTable NotifiedGameOpener::Members{"NotifiedGameOpener", &Component::Members, openerMembers};
const zub::MemberTable BattleboardNotificationHandler::Members{"BattleboardNotificationHandler",
                                                               &ZubNotificationHandler::Members};

void NotifiedGameOpener::Open(const ZubNotification& notification) {
    const std::optional<int> match = notification.GameId();
    if (!match) return;
    const platform::Handle<RtQueueMan> queue = RtQueueMan::Instance();
    if (!queue || !queue->OpenFound(OnlineMatch::Either(*match))) openMatch(*match, 0);
}

bool BattleboardNotificationHandler::ReceiveNotification(const ZubNotification&) {
    const platform::Handle<IOnlineBoard> board = platform::Find<IOnlineBoard>();
    return board && !board->GetGameId().empty();
}

bool BattleboardNotificationHandler::ClickNotification(const ZubNotification& notification) {
    const std::optional<int> match = notification.GameId();
    if (!match) return false;
    openMatch(*match, 2); // the board and the screen from which it was opened
    return true;
}

} // namespace quelt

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

} // namespace

const zub::MemberTable NotifiedGameOpener::Members{"NotifiedGameOpener", &Component::Members, openerMembers};
const zub::MemberTable BattleboardNotificationHandler::Members{"BattleboardNotificationHandler",
                                                               &ZubNotificationHandler::Members};

void NotifiedGameOpener::Open(const ZubNotification& notification) {
    const std::optional<int> match = notification.GameId();
    if (!match) return;
    const platform::Handle<RtQueueMan> queue = RtQueueMan::Instance();
    if (queue && queue->OpenFound(OnlineMatch::Either(*match))) return;
    const auto open = [id = *match] { PlayOnlineScreenStarter::OpenMatch(id, 0); };
    if (IQuitGuard::AllAllowQuit({.Reason = "", .Button = "Play", .Go = open, .ComesBack = true})) open();
}

bool BattleboardNotificationHandler::ReceiveNotification(const ZubNotification&) {
    const platform::Handle<IOnlineBoard> board = platform::Find<IOnlineBoard>();
    return board && !board->GetGameId().empty();
}

bool BattleboardNotificationHandler::ClickNotification(const ZubNotification& notification) {
    const std::optional<int> match = notification.GameId();
    if (!match) return false;
    // The board and the screen from which it was opened.
    const auto open = [id = *match] { PlayOnlineScreenStarter::OpenMatch(id, 2); };
    // A move that is still on its way goes first.
    if (!MatchOnItsWay::IsOpen(OnlineMatch::Either(*match)) && IQuitGuard::AllAllowQuit({"", "Play", open}))
        open();
    return true;
}

} // namespace quelt

#pragma once

#include "client/OnlineGameType.h"
#include "online/hub/ActivityList.h"
#include "online/hub/IPlayOnlineView.h"
#include "platform/core/scene/Handle.h"

#include <functional>
#include <memory>

namespace quelt {

class INotificationsFilter;
class IPlayOnlineNet;

// The hub: lists all that a player has going on online, and leads on from there. A real-time game or draft
// that runs opens by itself.
class PlayOnlineController {
public:
    using Items = std::vector<std::shared_ptr<const JsonActivityItem>>;

    // Lasts as long as the scene.
    void Startup(platform::Handle<IPlayOnlineView> view, std::shared_ptr<IPlayOnlineNet> net,
                 platform::Handle<INotificationsFilter> notificationsFilter);

private:
    void RefreshGames();
    void TakeGames(const JsonActivityResponse& response);
    void OnGamesRefreshed(const Items& items);
    void StartGameIfHasRealtime(const Items& items);

    GameViewItem RowOf(const JsonActivityItem& item);
    void Fill(GameViewItem& row, const JsonActivityGameItem& game);
    void Fill(GameViewItem& row, const JsonActivityDraftItem& draft);
    void Fill(GameViewItem& row, const JsonActivityQueueItem& queue);
    void Fill(GameViewItem& row, const JsonActivityChallengeItem& challenge);

    void QueueItemSelected(int queueId);
    void ChallengeSelected(int challengeId, OnlineGameType gameType, const std::string& sender);
    void AcceptChallenge(int challengeId, OnlineGameType gameType);

    platform::Handle<IPlayOnlineView> view_;
    std::shared_ptr<IPlayOnlineNet> net_;
};

} // namespace quelt

#pragma once

#include "net/notifications/DefaultNotificationsFilter.h"
#include "online/tournaments/ITournamentTableNet.h"
#include "online/tournaments/ITournamentTableView.h"
#include "platform/core/scene/Handle.h"

#include <optional>

namespace quelt {

class Timer;

// One tournament: where everybody stands, who plays whom, and the way in and out.
class TournamentTableController {
public:
    using Root = Screens::TournamentTable::Net::JsonTournamentsTable_Root;

    // After so many seconds the refresh button asks the server again.
    static constexpr int SecondsToUpdatePageDirectly = 5;

    // Looks again at every notification.
    TournamentTableController(platform::Handle<ITournamentTableView> view,
                              std::shared_ptr<ITournamentTableNet> net, platform::Handle<Timer> timer,
                              platform::Handle<Timer> refreshTimer, int tournamentId,
                              platform::Handle<INotificationsFilter> notificationsFilter);

    // From the file that the server keeps, or from what the server makes of it now.
    void UpdateScreen(bool shouldFetchCachedInfo);

private:
    // Shows the document that is there already, as if it were new.
    void UpdateScreen(Root document);
    void SetTournamentsData(const Root& document);
    void RefreshByItself(const Root& document);
    void OnRegisterClick(bool shouldSubmitDeck, bool unregister);
    void Register(bool shouldSubmitDeck);
    void OnRefreshClick();
    void CopyDeck(int playerId);
    void ShowDeck(int playerId, const std::string& shareCode);
    static std::string GetStatusText(const Root& document);
    void ShowLoading();
    void OnRequestError(const std::string& error, std::function<void()> tryAgainAction);

    platform::Handle<ITournamentTableView> view;
    std::shared_ptr<ITournamentTableNet> net;
    platform::Handle<Timer> timer, refreshTimer;
    int tournamentId;
    // When the player's last refresh went to the server, in seconds of real time.
    std::optional<double> askedAt_;
    Root localCachedJson;
    int requests_ = 0;
    bool isAskingForDeck_ = false;
};

} // namespace quelt

#pragma once

#include "online/tournaments/TournamentTableController.h"
#include "platform/core/scene/Component.h"

namespace quelt {

class DefaultNotificationsFilter;
class TournamentTableView;

// The way to one tournament.
class TournamentTableStarter : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<TournamentTableView> view;
    // For the countdown, and for reading the table again.
    platform::Handle<Timer> timer, refreshTimer;
    platform::Handle<DefaultNotificationsFilter> notificationHandler;

    // Without address or id the one that was seen last. The cached table is quick to have; who comes back to
    // the screen gets one that the server makes for him.
    static void Open(std::optional<std::string> baseUrl, std::optional<int> tournamentId,
                     bool shouldFetchCachedInfo);
    // For a scene that nobody has opened.
    void DefaultStart();

private:
    void StartScreen(const std::string& baseUrl, int tournamentId, bool shouldFetchCachedInfo);

    std::optional<TournamentTableController> controller_;
};

} // namespace quelt

/*
 * Opens the screen of one tournament and puts its parts together. Open pushes the screen with an
 * action that settles address and id and calls StartScreen on the component found there.
 * StartScreen stores both in the preferences, builds the controller with its own network object
 * and asks for the first update. Those preferences are what Open without arguments and
 * DefaultStart fall back on.
 */
#include "online/tournaments/TournamentTableStarter.h"

#include "client/QueltPlayerPrefs.h"
#include "online/tournaments/TournamentTableNet.h"
#include "online/tournaments/TournamentTableView.h"
#include "platform/core/scene/Object.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/widgets/Timer.h"

namespace quelt {

using This = TournamentTableStarter;
using platform::Required;
using zub::Field;

namespace {

const zub::Member members[] = {
    Required(Field<&This::view>("view")),
    Required(Field<&This::timer>("timer")),
    Required(Field<&This::refreshTimer>("refreshTimer")),
    Required(Field<&This::notificationHandler>("notificationHandler")),
    platform::Operation<&This::DefaultStart>("DefaultStart"),
};

std::string lastBaseUrl() {
    return QueltPlayerPrefs::LastTournamentBaseUrl.Value().value_or("");
}

} // namespace

const zub::MemberTable This::Members{"TournamentTableStarter", &Component::Members, members};

void This::Open(std::optional<std::string> baseUrl, std::optional<int> tournamentId,
                bool shouldFetchCachedInfo) {
    // The action runs as a copy of its own each time.
    const auto isCachedInfoWanted = std::make_shared<bool>(shouldFetchCachedInfo);
    // The copies share one flag through the pointer; a plain bool would start afresh in each.
    // After Open with true, the first run takes true and leaves false, so later runs ask the
    // server directly.
    Nav2Manager::Instance()->PushScreen("TournamentTable", [baseUrl, tournamentId,
                                                            isCachedInfoWanted](Nav2Screen& screen) {
        // Missing values are looked up when the action runs, not when Open is called. Address and
        // id fall back separately, so a caller who gives just one gets the other from the last
        // tournament.
        const std::string url = baseUrl ? *baseUrl : lastBaseUrl();
        const int id = tournamentId ? *tournamentId : QueltPlayerPrefs::LastTournamentId.Value();
        screen.Owner().InChildren<This>()->StartScreen(url, id, std::exchange(*isCachedInfoWanted, false));
    });
}

void This::DefaultStart() {
    StartScreen(lastBaseUrl(), QueltPlayerPrefs::LastTournamentId.Value(), false);
}

void This::StartScreen(const std::string& baseUrl, int tournamentId, bool shouldFetchCachedInfo) {
    // Stored before the controller exists, so whatever it sets off, such as a registration that
    // reopens the screen, already finds this tournament.
    QueltPlayerPrefs::LastTournamentBaseUrl.SetValue(baseUrl);
    QueltPlayerPrefs::LastTournamentId.SetValue(tournamentId);
    // A second start replaces the former controller. The network object takes this component as
    // owner of its requests.
    controller_.emplace(*view, std::make_shared<TournamentTableNet>(*this, baseUrl), timer, refreshTimer,
                        tournamentId, *notificationHandler);
    controller_->UpdateScreen(shouldFetchCachedInfo);
}

} // namespace quelt

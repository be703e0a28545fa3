/*
 * Loads the kinds of tournaments from the server, then the list of one kind, and turns that list
 * into tiles for the view. UpdateScreen leads through FetchLobby, ShowLobby, ShowType and
 * ShowTournaments; choosing another type enters again at ShowType. Each request takes a number
 * from requests_, and its answer is dropped once a newer request has begun. One timer serves the
 * tiles through onTick_, which is emptied when the tiles behind it are replaced or taken away.
 */
#include "online/tournaments/TournamentSelectionController.h"

#include "client/QueltPlayerPrefs.h"
#include "engine/QueltConfig.h"
#include "foundation/Clock.h"
#include "foundation/DateFormat.h"
#include "foundation/Errors.h"
#include "foundation/ObjectExtensions.h"
#include "net/www/FailureMessage.h"
#include "net/www/FailureText.h"
#include "online/tournaments/TournamentTableStarter.h"
#include "shell/widgets/Timer.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace quelt {

using This = TournamentSelectionController;

namespace {

// The members of a JSON object that comes as a text.
std::vector<std::pair<std::string, std::string>> readTypes(const std::string& pages) {
    std::vector<std::pair<std::string, std::string>> types;
    if (!pages.empty()) {
        // The ordered kind of JSON keeps the members as the text has them, where the plain kind
        // would sort them by name. {"Weekly": "w", "Daily": "d"} gives Weekly first and Daily
        // last, and ShowLobby falls back on the last. An address that is no string throws.
        const nlohmann::ordered_json json = zub::ObjectExtensions::ParseJson(pages);
        if (!json.is_object()) throw zub::FormatError("The types of tournaments are no object");
        for (const auto& [name, address] : json.items()) types.emplace_back(name, address.get<std::string>());
    }
    // Reached by an empty text as well as by {}. Past it the list has a last member, which
    // ShowLobby takes with back().
    if (types.empty()) throw zub::Error("Tournament types field is empty");
    return types;
}

} // namespace

void This::UpdateScreen() {
    timer->Stop();
    timer->ResetTimer();
    FetchLobby();
}

void This::FetchLobby() {
    onTick_.clear();
    view->Setup({}, LoadingScreenPageData(true));
    const std::function<bool()> isLast = NextRequest();
    const auto fail = [this, isLast](const std::string& error) {
        if (isLast()) OnRequestError(error, [this] { FetchLobby(); });
    };
    net->FetchAllTournaments(
        [this, isLast, fail](const Lobby& document) {
            if (!isLast()) return;
            // An answer that arrived well can still hold unreadable types. Caught here, that ends
            // in the same popup as a failed request.
            try {
                ShowLobby(document);
            } catch (...) {
                fail(FailureText(std::current_exception()));
            }
        },
        [fail](const HttpStatusException& error) { fail(FailureText(error)); });
}

void This::ShowLobby(const Lobby& document) {
    // Throws before any member is changed, so the types of an earlier load stay and OnRequestError
    // can still offer them.
    types_ = readTypes(document.Pages);
    baseUrl_ = document.BaseUrl;
    timer->Stop();
    timer->OnTimerTickAction = [this](float) {
        for (const auto& act : onTick_) act();
    };
    timer->StartTicking();
    const std::string stored = QueltPlayerPrefs::SelectedTournamentType.Value().value_or("");
    const bool isThere = std::ranges::any_of(types_, [&](const auto& type) { return type.first == stored; });
    ShowType(isThere ? stored : types_.back().first);
}

void This::ShowType(const std::string& type) {
    QueltPlayerPrefs::SelectedTournamentType.SetValue(type);
    type_ = type;
    // The type has to be one of types_, as found is used without a check. ShowLobby tests the
    // stored name first, and the choice in the view is among the names that PageOfTypes gave it.
    const auto found = std::ranges::find(types_, type, &std::pair<std::string, std::string>::first);
    const std::function<bool()> isLast = NextRequest();
    net->FetchTournamentPage(
        found->second,
        [this, isLast](const std::vector<Tournament>& tournaments) {
            if (isLast()) ShowTournaments(tournaments);
        },
        [this, isLast](const HttpStatusException& error) {
            if (!isLast()) return;
            OnRequestError(FailureText(error), [this] { ShowType(type_); });
        });
}

void This::ShowTournaments(const std::vector<Tournament>& tournaments) {
    // While another type loads, the old tiles and their countdowns stay. They end here, before
    // TileOf lets new tiles subscribe.
    onTick_.clear();
    TilesPageData page = PageOfTypes();
    const auto add = [&](const std::vector<Tournament>& some, TileViewStatus status) {
        for (const Tournament& tournament : some)
            if (status == TileViewStatus::Ended ||
                tournament.CoreVersion == QueltServerCore::QueltConfig::coreVersion)
                page.Tiles.push_back(TileOf(tournament, status));
    };
    using namespace Screens::TournamentSelection;
    // Tiles stand in the order of these calls. A tournament that runs or is still to come is left
    // out when its core version is not that of this client; ended ones stay whatever their
    // version.
    add(TournamentJsonExtensions::RunningTournaments(tournaments), TileViewStatus::Running);
    add(TournamentJsonExtensions::NotStartedTournaments(tournaments), TileViewStatus::NotStarted);
    add(TournamentJsonExtensions::EndedTournaments(tournaments), TileViewStatus::Ended);
    if (page.Tiles.empty()) page.Notice = "No tournaments of this type yet";
    view->Setup(ReadyScreen(), page);
}

TileData This::TileOf(const Tournament& tournament, TileViewStatus status) {
    TileData tile;
    // The weekday is that of the player's clock: a start on Friday at 23:30 UTC reads as Saturday
    // two hours further east. StartDate itself is passed on unchanged.
    const std::string day = zub::FormatDate(zub::Clock::Current().ToLocal(tournament.StartDate), "dddd");
    tile.Name = day + ": " + tournament.Name;
    tile.Status = status;
    // Holds copies of the address and the id, so a later load of the lobby does not change what
    // this tile opens.
    tile.OnClick = [baseUrl = baseUrl_, id = tournament.ID] {
        TournamentTableStarter::Open(baseUrl, id, true);
    };
    tile.StartDate = tournament.StartDate;
    tile.SubscribeOnTimerAction = [this](std::function<void()> act) { onTick_.push_back(std::move(act)); };
    tile.Format = tournament.Format;
    tile.TournamentId = tournament.ID;
    return tile;
}

TournamentSelectionScreenData This::ReadyScreen() {
    return {true, [this] { UpdateScreen(); }};
}

TilesPageData This::PageOfTypes() {
    TilesPageData page;
    page.SelectedTournamentType = type_;
    for (const auto& [type, address] : types_) page.TournamentTypes.push_back(type);
    page.OnTournamentSelected = [this](const std::string& type) { ShowType(type); };
    return page;
}

void This::OnRequestError(const std::string& error, std::function<void()> tryAgain) {
    onTick_.clear();
    // When one list cannot be had, the others may.
    types_.empty() ? view->Setup(ReadyScreen()) : view->Setup(ReadyScreen(), PageOfTypes());
    view->ShowInfoPopup(FailureMessage(error, {"Try again", std::move(tryAgain)}));
}

std::function<bool()> This::NextRequest() {
    // The number is fixed when the action is made, while requests_ is read at each call. If the
    // lobby takes 1 and its type list 2, the lobby's action answers false from then on.
    return [this, number = ++requests_] { return number == requests_; };
}

} // namespace quelt

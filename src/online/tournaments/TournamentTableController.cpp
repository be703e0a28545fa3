/*
 * Runs the page of one tournament: it loads the document, builds a TournamentTableVM from it and
 * handles the clicks on the page. Both forms of UpdateScreen end in SetTournamentsData, one after
 * a request, the other with a document at hand. They share the counter requests_, so only the
 * latest of them reaches the view. The document stays in localCachedJson for the status text, the
 * fee and the names of players. One timer renews the status text, the other loads the table again
 * for those who play.
 */
#include "online/tournaments/TournamentTableController.h"

#include "cards/DeckStruct.h"
#include "foundation/Clock.h"
#include "net/www/FailureMessage.h"
#include "net/www/FailureText.h"
#include "net/www/HttpStatusException.h"
#include "online/tournaments/TournamentsTableParser.h"
#include "online/tournaments/TournamentUtils.h"
#include "screens/deckbuilder/DeckBuilderStart.h"
#include "screens/decklists/ListDecksStarter.h"
#include "shell/nav/Nav2Manager.h"
#include "shell/widgets/Timer.h"

#include <algorithm>

namespace quelt {

using This = TournamentTableController;
using namespace Screens::TournamentTable;

namespace {

// Callers set the tick action before this, so that the first tick already finds it.
void restart(Timer& timer) {
    timer.Stop();
    timer.StartTicking();
}

} // namespace

This::TournamentTableController(platform::Handle<ITournamentTableView> view,
                                std::shared_ptr<ITournamentTableNet> net, platform::Handle<Timer> timer,
                                platform::Handle<Timer> refreshTimer, int tournamentId,
                                platform::Handle<INotificationsFilter> notificationsFilter)
    : view(std::move(view)), net(std::move(net)), timer(std::move(timer)),
      refreshTimer(std::move(refreshTimer)), tournamentId(tournamentId) {
    // The filter holds this controller's address in the action, so the controller must not move.
    // Each notification loads the table by way of the cached request.
    notificationsFilter->SetOnNotificationReceived([this] { UpdateScreen(true); });
}

void This::UpdateScreen(bool shouldFetchCachedInfo) {
    // Both timers rest during a request: a tick would write a status into the loading page or
    // begin one more request. SetTournamentsData starts them again; after a failure they stay
    // still until a later load succeeds.
    timer->Stop();
    refreshTimer->Stop();
    ShowLoading();
    const auto isLast = [this, number = ++requests_] { return number == requests_; };
    const auto onSuccess = [this, isLast](const Root& document) {
        if (isLast()) SetTournamentsData(document);
    };
    const auto onError = [this, isLast, shouldFetchCachedInfo](const HttpStatusException& error) {
        if (!isLast()) return;
        OnRequestError(FailureText(error),
                       [this, shouldFetchCachedInfo] { UpdateScreen(shouldFetchCachedInfo); });
    };
    // Both requests end in the same two callbacks, and "Try again" repeats the one that failed.
    shouldFetchCachedInfo ? net->FetchCachedTournamentData(tournamentId, onSuccess, onError)
                          : net->FetchTournamentDataDirectly(tournamentId, onSuccess, onError);
}

// Shows loading for a tenth of a second and then the given document, without asking the server.
// The document comes by value, because the caller passes localCachedJson, which SetTournamentsData
// writes to.
void This::UpdateScreen(Root document) {
    constexpr double moment = 0.1;
    ShowLoading();
    // Takes a number like a request does, so a load begun within that moment wins, and an answer
    // still on its way is dropped.
    timer->Schedule(moment, [this, number = ++requests_, document = std::move(document)] {
        if (number == requests_) SetTournamentsData(document);
    });
}

void This::ShowLoading() {
    TournamentTableVM model;
    model.IsLoading = true;
    view->Setup(model);
}

void This::SetTournamentsData(const Root& document) {
    // Stored first, as the tick action and the click on Register read it from there and not from
    // the argument.
    localCachedJson = document;
    timer->OnTimerTickAction = [this](float) { view->UpdateTournamentDate(GetStatusText(localCachedJson)); };
    restart(*timer);

    const RoundsPopupData rounds = TournamentsTableParser::ParseRoundPopupData(document);
    // Who may unregister is taken as registered. This one value therefore sets the button's text,
    // its state and what a click on it does.
    const bool canLeave = TournamentTableRootExtensions::IsUnRegistrationAllowed(document);
    const bool isConstructed = TournamentTableRootExtensions::IsConstructed(document);
    TournamentTableVM model;
    model.IsScreenContentVisible = true;
    model.IsRegisterButtonActive = canLeave || TournamentTableRootExtensions::IsRegistrationAllowed(document);
    model.IsRegistered = canLeave;
    model.RegisterButtonText = canLeave ? "Unregister" : "Register";
    model.TournamentName = document.Name;
    model.UserMessage = document.UserMessage;
    model.TournamentDate = GetStatusText(document);
    model.OnRegisterClick = [this, isConstructed, canLeave] { OnRegisterClick(isConstructed, canLeave); };
    model.OnRefreshClick = [this] { OnRefreshClick(); };
    model.IsRoundsButtonEnable = !rounds.Pages.empty();
    // Decks can be copied only after the end, and only where players brought their own.
    model.IsCopyDeckAvailable = TournamentUtils::IsTournamentEnded(document.State) && isConstructed;
    model.Entries = TournamentsTableParser::ParseTableEntries(document, [this](int id) { CopyDeck(id); });
    model.OnRoundsInfoClick = [this, rounds] { view->OpenRoundsInfoPopup(rounds); };
    model.OnTournamentInfoClick = [this, info = document.Info.value_or("No info")] {
        view->OpenTournamentInfoPopup(info);
    };
    RefreshByItself(document);
    view->Setup(model);
    // The popup opens by itself after each load that has rounds, those of the refresh timer
    // included. OnRoundsInfoClick opens it again with the same data.
    if (model.IsRoundsButtonEnable) view->OpenRoundsInfoPopup(rounds);
}

void This::RefreshByItself(const Root& document) {
    // Only a table that can still change, and that has this player in its ranking, loads itself
    // again.
    if (TournamentUtils::IsTournamentEnded(document.State) ||
        !TournamentTableRootExtensions::IsPlayerInRankingList(document))
        return;
    // The first tick is due after one full period. If it came at once, each load would directly
    // start the next.
    refreshTimer->SetDue(refreshTimer->Rate());
    refreshTimer->OnTimerTickAction = [this](float) { UpdateScreen(true); };
    restart(*refreshTimer);
}

std::string This::GetStatusText(const Root& document) {
    // Before the start the text depends on the time that is left, which is why the timer asks for
    // it at each tick.
    if (TournamentUtils::IsTournamentNotStarted(document.State))
        return TournamentUtils::StatusTextWhenTournamentNotStarted(document.StartDate);
    return TournamentUtils::IsTournamentEnded(document.State) ? "Ended" : "Running";
}

void This::OnRegisterClick(bool shouldSubmitDeck, bool unregister) {
    // Leaving is sent without a question; entering is confirmed first, as it may cost something.
    if (unregister) return net->Unregister(tournamentId);
    const std::string fee = localCachedJson.Fee;
    // A fee of "5 gold" gives "Do you really want to spend 5 gold to enter the tournament?"; an
    // empty fee leaves out the part about spending.
    view->ShowInfoPopup({.text = "Do you really want to " + (fee.empty() ? "" : "spend " + fee + " to ") +
                                 "enter the tournament?",
                         .button1Text = "Yes",
                         .button1Click = [this, shouldSubmitDeck] { Register(shouldSubmitDeck); },
                         .button2Text = "No"});
}

void This::Register(bool shouldSubmitDeck) {
    // Without a deck of one's own there is nothing to choose, so no slot is sent. Otherwise the
    // list of decks opens and the registration waits for the choice.
    if (!shouldSubmitDeck) return net->Register(tournamentId, std::nullopt);
    ListDecksDetails details;
    // This controller is gone by then.
    details.DeckAction = [net = net, id = tournamentId](const std::optional<DeckBuilderData>& deck) {
        Nav2Manager::Instance()->SetupPop(1);
        net->Register(id, deck.value().SlotNumber);
    };
    ListDecksStarter::Open(details);
}

void This::OnRefreshClick() {
    const double now = zub::Clock::Current().RealTime();
    // Within this span a click only shows the held document again. If SecondsToUpdatePageDirectly
    // were 10, a click 10.9 seconds after the last direct load would do that, and one after 11
    // would ask the server. Such clicks leave askedAt_ alone, so they do not lengthen the wait.
    if (askedAt_ && now - *askedAt_ < SecondsToUpdatePageDirectly + 1) return UpdateScreen(localCachedJson);
    askedAt_ = now;
    UpdateScreen(false);
}

void This::CopyDeck(int playerId) {
    // Sets the flag and reads its old value in one step, so a second click during the request ends
    // here.
    if (std::exchange(isAskingForDeck_, true)) return;
    const auto tell = [this](const std::string& error) {
        isAskingForDeck_ = false;
        view->ShowInfoPopup(FailureMessage(error, {}, {}));
    };
    net->GetPlayerDeck(
        playerId, tournamentId,
        [this, tell, playerId](const std::string& shareCode) {
            // Whatever ShowDeck throws is told in the same popup as a failed request.
            try {
                ShowDeck(playerId, shareCode);
            } catch (...) {
                tell(FailureText(std::current_exception()));
            }
        },
        [tell](const HttpStatusException& error) { tell(FailureText(error)); });
}

void This::ShowDeck(int playerId, const std::string& shareCode) {
    const auto& players = localCachedJson.PlayersData;
    // The id may be missing from the held document; the title is then just "Deck". A player called
    // Mira gives "Mira’s deck".
    const auto player = std::ranges::find_if(players, [&](const auto& one) { return one.ID == playerId; });
    const std::vector<QueltServerCore::DeckItem> items = QueltServerCore::DeckShareText::Read(shareCode);
    DeckBuilderStart::OpenReadOnly(
        items, QueltServerCore::Deck(items),
        [](const QueltServerCore::Deck&) { return QueltServerCore::ValidationResults(); },
        player == players.end() ? "Deck" : player->Name + "’s deck");
}

void This::OnRequestError(const std::string& error, std::function<void()> tryAgainAction) {
    TournamentTableVM model;
    // The refresh button gets a copy of the action, and only then is it moved into the popup.
    // Either way repeats the failed request, also after the popup has been closed.
    model.OnRefreshClick = tryAgainAction;
    view->Setup(model);
    view->ShowInfoPopup(FailureMessage(error, {"Try again", std::move(tryAgainAction)}));
}

} // namespace quelt

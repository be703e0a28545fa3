/*
 * Keeps the hub's list of games up to date and decides what a click on a row does. Startup stores
 * the view and the net and asks for the first list; notifications, the return to the app and the
 * refresh button lead to the same RefreshGames. Its answer goes through TakeGames to
 * OnGamesRefreshed, which first resumes a match in real time and then turns each item into a row
 * with RowOf and the Fill for its kind. The rows' actions call back into this object, which asks
 * the net directly or opens a popup first.
 */
#include "online/hub/PlayOnlineController.h"

#include "client/LoginInfo.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "net/notifications/DefaultNotificationsFilter.h"
#include "net/www/FailureMessage.h"
#include "online/GameTypeNames.h"
#include "online/hub/IPlayOnlineNet.h"
#include "online/queue/RtQueueMan.h"
#include "screens/decklists/ListDecksStarter.h"
#include "shell/nav/Nav2Manager.h"

#include <algorithm>

namespace quelt {

using This = PlayOnlineController;

namespace {

constexpr const char* MyTurnText = "Your Move";
constexpr const char* OppTurnText = "Opponent's Move";
// Stands on a challenge the player has received and has to answer; the next text stands on one he
// has sent himself.
constexpr const char* MyChallengeText = "Awaiting response";
constexpr const char* OppChallengeText = "Waiting for opponent";

// Also places the arena and real-time signs, which thus appear on the side that has to act.
DisplayOption sideToAct(const JsonActivityItem& item) {
    return item.ActionNeeded ? DisplayOption::Mine : DisplayOption::Opp;
}

std::pair<DisplayOption, std::string> turnOf(const JsonActivityItem& item) {
    return {sideToAct(item), item.ActionNeeded ? MyTurnText : OppTurnText};
}

// Never gives DraftGame, as the type alone does not tell whether a draft has led to a game yet;
// the Fill for drafts decides that. Types not listed get the Constructed picture.
PreviewSprite previewOf(OnlineGameType type) {
    switch (type) {
    case OnlineGameType::Beginner:
    case OnlineGameType::Thistle:
        return PreviewSprite::Beginner;
    case OnlineGameType::GloamDraft:
        return PreviewSprite::DraftProgress;
    case OnlineGameType::Random30:
        return PreviewSprite::R30;
    default:
        return PreviewSprite::Constructed;
    }
}

// A draft whose game has begun is over, too.
bool hasEnded(const JsonActivityItem& item) {
    // A draft item does not override IsEnded and would count as running forever, so its GameId is
    // looked at instead.
    const auto* draft = dynamic_cast<const JsonActivityDraftItem*>(&item);
    return item.IsEnded() || (draft && draft->GameId);
}

// The first of this kind that runs in real time, or null.
template <class Item>
std::shared_ptr<const Item> firstInRealTime(const This::Items& items) {
    // Goes by the order of the reply: of two running games in real time the one listed first is
    // taken.
    for (const auto& item : items)
        if (const auto found = std::dynamic_pointer_cast<const Item>(item);
            found && item->IsRealtime() && !hasEnded(*item))
            return found;
    return nullptr;
}

} // namespace

void This::Startup(platform::Handle<IPlayOnlineView> view, std::shared_ptr<IPlayOnlineNet> net,
                   platform::Handle<INotificationsFilter> notificationsFilter) {
    view_ = std::move(view);
    net_ = std::move(net);
    notificationsFilter->SetOnNotificationReceived([this] { RefreshGames(); });
    view_->SetOnApplicationUnpaused([this] { RefreshGames(); });
    // Comes last because it uses view_ and net_, and its answer may open popups on the view.
    RefreshGames();
}

void This::RefreshGames() {
    view_->ToggleLoadingWheel(true);
    // Either answer has to turn the wheel off again, as nothing else does. After an error the list
    // on the screen stays as it was, and "Try Again" starts this method over.
    net_->RefreshGames([this](const JsonActivityResponse& response) { TakeGames(response); },
                       [this](const std::string& error) {
                           view_->ToggleLoadingWheel(false);
                           view_->ShowInfoPopup(FailureMessage(
                               error, {"Try Again", [this] { RefreshGames(); }}, WayBack("Go Back")));
                       });
}

void This::TakeGames(const JsonActivityResponse& response) {
    view_->ToggleLoadingWheel(false);
    view_->ShowFreeArenaGlow(response.IsFreeArena);
    view_->SetUpChestsButton(response.ChestsNumber);
    OnGamesRefreshed(response.gamesList);
}

// Takes up a running match before the list is built, then shows one row for each item in the order
// of the reply. The sound depends on ActionNeeded alone, so it plays at every refresh for as long
// as some item has it set.
void This::OnGamesRefreshed(const Items& items) {
    StartGameIfHasRealtime(items);
    PlayOnlineScreen screen{{}, [this] { RefreshGames(); }};
    for (const auto& item : items) screen.GameItems.push_back(RowOf(*item));
    view_->ShowScreen(screen);
    if (std::ranges::any_of(items, &JsonActivityItem::ActionNeeded)) view_->PlayActionNeededSound();
}

// Resumes what runs in real time without a click. With game 7 and draft 3 both running, `running`
// is game 7, yet both are passed to the net, which lets games go first. Since this happens at
// every refresh, it relies on ResumeGame and ResumeDraft acting only once until the hub is opened
// anew.
void This::StartGameIfHasRealtime(const Items& items) {
    const auto game = firstInRealTime<JsonActivityGameItem>(items);
    const auto draft = firstInRealTime<JsonActivityDraftItem>(items);
    std::optional<OnlineMatch> running;
    if (game) {
        running = OnlineMatch::Game(game->GameId);
        net_->ResumeGame(game->GameId);
    }
    if (draft) {
        if (!running) running = OnlineMatch::Draft(draft->DraftId);
        net_->ResumeDraft(draft->DraftId);
    }
    // Called with an empty value too, so that the queue also learns when no match is running.
    if (const auto queue = RtQueueMan::Instance()) queue->TakeRunningMatch(running);
}

// Sets what all kinds share and leaves the rest to Fill. The order matters: the Fill for
// challenges may take back the IsInteractable set here. A new kind of item needs a branch of its
// own, or the whole list ends in the exception.
GameViewItem This::RowOf(const JsonActivityItem& item) {
    GameViewItem row;
    row.IsInteractable = true;
    if (item.IsRealtime()) row.RtDisplay = sideToAct(item);
    if (const auto* game = dynamic_cast<const JsonActivityGameItem*>(&item))
        Fill(row, *game);
    else if (const auto* draft = dynamic_cast<const JsonActivityDraftItem*>(&item))
        Fill(row, *draft);
    else if (const auto* queue = dynamic_cast<const JsonActivityQueueItem*>(&item))
        Fill(row, *queue);
    else if (const auto* challenge = dynamic_cast<const JsonActivityChallengeItem*>(&item))
        Fill(row, *challenge);
    else
        throw zub::ArgumentError("Cant cast to any game type");
    return row;
}

void This::Fill(GameViewItem& row, const JsonActivityGameItem& game) {
    // The id is copied because the row outlives the item it was made from; the other kinds do the
    // same.
    row.OnClick = [this, id = game.GameId] { net_->StartGame(id); };
    row.GameTitle = ReadableName(game.GameType);
    row.OppName = game.OpponentName;
    row.PreviewSprite = previewOf(game.GameType);
    if (game.IsArena) row.ArenaDisplay = sideToAct(game);
    // An ended game gets a result in place of a turn and a clock, whose sides stay None and are
    // hidden. In a running game the clock goes to the side to act, as TimeoutLeft belongs to
    // whoever is to move.
    if (game.IsEnded()) {
        row.MatchResult = game.Won ? MatchResult::Won : MatchResult::Lost;
        row.ColorOption = game.Won ? ColorOption::Won : ColorOption::Lost;
    } else {
        row.TurnDisplay = turnOf(game);
        row.TimeDisplay = {sideToAct(game), game.TimeoutLeft};
    }
}

void This::Fill(GameViewItem& row, const JsonActivityDraftItem& draft) {
    row.OnClick = [this, id = draft.DraftId] { net_->StartDraft(id); };
    row.GameTitle = ReadableName(OnlineGameType::GloamDraft);
    row.OppName = draft.OpponentName;
    // Once the draft has led to a game the picture changes, but a click still opens the draft by
    // its own id.
    row.PreviewSprite = draft.GameId ? PreviewSprite::DraftGame : PreviewSprite::DraftProgress;
    if (draft.IsArena) row.ArenaDisplay = sideToAct(draft);
    row.TurnDisplay = turnOf(draft);
}

void This::Fill(GameViewItem& row, const JsonActivityQueueItem& queue) {
    row.OnClick = [this, id = queue.QueueId] { QueueItemSelected(id); };
    row.GameTitle = ReadableName(queue.GameType);
    // There is no opponent yet, so this takes the place of his name. Turn and clock keep their
    // defaults and stay hidden.
    row.OppName = "In Queue";
    row.PreviewSprite = previewOf(queue.GameType);
    row.IsWaiting = true;
}

void This::Fill(GameViewItem& row, const JsonActivityChallengeItem& challenge) {
    row.OnClick = [this, id = challenge.ChallengeId, type = challenge.GameType,
                   sender = challenge.ChallengerName] { ChallengeSelected(id, type, sender); };
    row.GameTitle = ReadableName(challenge.GameType) + " Challenge";
    row.PreviewSprite = previewOf(challenge.GameType);
    // Names are compared without regard to case. The row shows the other player in either case:
    // the one challenged if the challenge is the player's own, else the challenger. Only a
    // received challenge that needs an answer can be clicked.
    const bool isOwn = zub::EqualsIgnoreCase(challenge.ChallengerName, LoginInfo::Instance()->Username());
    row.OppName = isOwn ? challenge.OpponentName : challenge.ChallengerName;
    row.IsInteractable = !isOwn && challenge.ActionNeeded;
    // Checked before the side, so an ended challenge looks the same whoever sent it: the title
    // ends in " Challenge Rejected", the picture is grey, and no turn is shown.
    if (challenge.IsEnded()) {
        row.GameTitle += " Rejected";
        row.ColorOption = ColorOption::Lost;
    } else if (isOwn) {
        row.TurnDisplay = {DisplayOption::Opp, OppChallengeText};
        row.ColorOption = ColorOption::OppChallenge;
    } else {
        row.TurnDisplay = {DisplayOption::Mine, MyChallengeText};
    }
}

void This::QueueItemSelected(int queueId) {
    // Runs only when the player confirms in the popup. The local queue is left first, then the
    // server is asked; the list is loaded again once it has answered, which is when the row can
    // go. After an error there is only a log entry and the row stays.
    view_->ShowQueuePopup([this, queueId] {
        RtQueueMan::Instance()->LeaveQueue();
        net_->LeaveQueue(
            queueId, [this](const std::string&) { RefreshGames(); },
            [queueId] { zub::ZubLogger::LogError("Cant leave queue with id " + std::to_string(queueId)); });
    });
}

void This::ChallengeSelected(int challengeId, OnlineGameType gameType, const std::string& sender) {
    // Only accepting needs the type, because it decides whether a deck has to be chosen first. A
    // refusal goes straight to the net.
    view_->ShowChallengePopup([this, challengeId, gameType] { AcceptChallenge(challengeId, gameType); },
                              [this, challengeId] { net_->RejectChallenge(challengeId); },
                              previewOf(gameType), sender);
}

// A Constructed challenge is played with a deck of the player's own, so the list of decks is
// opened and the challenge is accepted only from its DeckAction. The other three types are
// accepted at once, without a deck id.
void This::AcceptChallenge(int challengeId, OnlineGameType gameType) {
    switch (gameType) {
    case OnlineGameType::Constructed: {
        ListDecksDetails details;
        details.AllowEdit = true;
        // This controller is gone by then.
        details.DeckAction = [net = net_, challengeId](const std::optional<DeckBuilderData>& deck) {
            Nav2Manager::Instance()->SetupPop(1);
            // Needs a chosen deck: value() throws on an empty choice, and the challenge is not
            // accepted then.
            net->AcceptChallenge(challengeId, OnlineGameType::Constructed, deck.value().SlotNumber);
        };
        return ListDecksStarter::Open(details);
    }
    case OnlineGameType::GloamDraft:
    case OnlineGameType::Random30:
    case OnlineGameType::Thistle:
        return net_->AcceptChallenge(challengeId, gameType, std::nullopt);
    default:
        // The game server makes no such challenges.
        return;
    }
}

} // namespace quelt

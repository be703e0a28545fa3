#include "online/hub/PlayOnlineNet.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"
#include "gamecontrol/BattleboardStartPoint.h"
#include "gamecontrol/IOnlineBoard.h"
#include "net/rtnet/OnlineGameItem.h"
#include "net/rtnet/OnlineMoves.h"
#include "net/www/DoNetwork.h"
#include "net/www/FailureText.h"
#include "net/www/ServerReply.h"
#include "net/www/ZubNetwork.h"
#include "net/www/ZubNetworkExtensions.h"
#include "online/GameTypeNames.h"
#include "online/gloamdraft/DraftStartPoint.h"
#include "online/hub/ActivityList.h"
#include "platform/core/scene/SceneManager.h"
#include "shell/nav/Nav2Manager.h"

#include <algorithm>

namespace quelt {

namespace {

constexpr int noDeck = -1;

// The game and the draft that were opened last, or 0.
int openedGame = 0;
int openedDraft = 0;

std::string runningGame() {
    const platform::Handle<IOnlineBoard> board = platform::Find<IOnlineBoard>();
    return board ? board->GetGameId() : "";
}

// A game or draft is waited for, or its board is being loaded.
bool isAnyOnItsWay() {
    const Nav2Manager::NavItem& top = Nav2Manager::Instance()->TopItem();
    return top.Name == DoNetwork::Screen ||
           ((top.Name == BattleboardStartPoint::BoardLevel || top.Name == DraftStartPoint::BoardLevel) &&
            !top.Scene);
}

bool isDraftOnItsWay(int draftId) {
    return draftId == openedDraft && isAnyOnItsWay();
}

std::string address(const std::string& call) {
    return QueltClientConfig::GameServerUrl() + call;
}

std::string addressNow(const std::string& call) {
    return address(call + "?ts=" + ZubNetwork::Timestamp());
}

ZubNetworkRequest post(const std::string& url, const platform::WebPairs& form) {
    return ZubNetworkRequest::FormPost(url, LoginInfo::Instance()->GetAuthHeaders(), form);
}

void comeBack(const std::string& reply) {
    AcceptedReply(reply);
    Nav2Manager::Instance()->PopScreens(1);
}

ZubNetworkRequest activityRequest() {
    return ZubNetworkRequest::Get(addressNow("/Game/ListActivity2"), LoginInfo::Instance()->GetAuthHeaders());
}

bool listsDraft(const JsonActivityResponse& response, int id) {
    return std::ranges::any_of(response.gamesList, [id](const auto& item) {
        const auto* draft = dynamic_cast<const JsonActivityDraftItem*>(item.get());
        return draft && draft->DraftId == id;
    });
}

void openBoard(int gameId, const std::string& reply) {
    // The board has to know whose side it shows.
    if (!LoginInfo::IsSignedIn()) throw zub::Error("You have signed out meanwhile.");
    const std::string text = OnlineMoves(gameId).DecryptReply(reply);
    const OnlineGameItem game = OnlineGameItem::OfReply(zub::ObjectExtensions::ParseJson(text));
    std::vector<QueltServerCore::GameMovePtr> moves = OnlineMoves::OfGameReply(text);
    // Not the text: it holds the opponent's hand, and the log goes into bug reports.
    zub::ZubLogger::Log("[GameMovesLoaded] res = game {0}, {1} moves", gameId, moves.size());
    Nav2Manager::Instance()->SetupPop(1);
    BattleboardStartPoint::PushOnlineBoard(game, std::move(moves));
}

void loadGame(int gameId) {
    openedGame = gameId;
    DoNetwork::PushSubmitOnce(PlayOnlineNet::GameRequest(gameId), "Loading game",
                              [gameId](const std::string& reply) { openBoard(gameId, reply); });
}

void loadDraft(int draftId) {
    openedDraft = draftId;
    DraftStartPoint::PushStartDraftScreen(draftId);
}

} // namespace

ZubNetworkRequest PlayOnlineNet::GameRequest(int gameId) {
    const std::string url =
        address(zub::Format("/Game/ListMoves?GameId={0}&ts={1}", gameId, ZubNetwork::Timestamp()));
    return ZubNetworkRequest::Get(url, LoginInfo::Instance()->GetAuthHeaders());
}

bool PlayOnlineNet::IsOnItsWay(int gameId) {
    return gameId == openedGame && isAnyOnItsWay();
}

bool PlayOnlineNet::IsOpen(int gameId) {
    return IsOnItsWay(gameId) || runningGame() == std::to_string(gameId);
}

bool PlayOnlineNet::IsDraftOpen(int draftId) {
    const platform::Handle<DraftStartPoint> board = platform::Find<DraftStartPoint>();
    return isDraftOnItsWay(draftId) || (board && board->DraftId() == draftId);
}

void PlayOnlineNet::ForgetOpened() {
    openedGame = openedDraft = 0;
}

void PlayOnlineNet::RefreshGames(std::function<void(const JsonActivityResponse&)> onRefreshed,
                                 std::function<void(const std::string&)> onError) {
    const auto read = [onRefreshed = std::move(onRefreshed), onError](const std::string& reply) {
        JsonActivityResponse response;
        try {
            response = JsonActivityResponse::Parse(reply);
        } catch (...) {
            return onError(FailureText(std::current_exception()));
        }
        onRefreshed(response);
    };
    ZubNetworkExtensions::SubmitOnce(
        activityRequest(), *owner_, read,
        [onError](const HttpStatusException& error) { onError(FailureText(error)); });
}

void PlayOnlineNet::StartGame(int gameId) {
    if (!IsOnItsWay(gameId)) loadGame(gameId);
}

void PlayOnlineNet::ResumeGame(int gameId) {
    if (gameId == openedGame) return;
    // Its clock runs: what the player has opened a moment ago can wait.
    if (isAnyOnItsWay()) Nav2Manager::Instance()->SetupPop(1);
    loadGame(gameId);
}

void PlayOnlineNet::StartDraft(int draftId) {
    if (!isDraftOnItsWay(draftId)) loadDraft(draftId);
}

void PlayOnlineNet::ResumeDraft(int draftId) {
    if (draftId != openedDraft && !isAnyOnItsWay()) loadDraft(draftId);
}

void PlayOnlineNet::StartMatch(int id) {
    if (IsOnItsWay(id)) return;
    openedGame = id;
    DoNetwork::PushSubmitOnce(activityRequest(), "Loading game", [id](const std::string& reply) {
        const bool isDraft = listsDraft(JsonActivityResponse::Parse(reply), id);
        Nav2Manager::Instance()->SetupPop(1);
        isDraft ? loadDraft(id) : loadGame(id);
    });
}

void PlayOnlineNet::LeaveQueue(int queueId, std::function<void(const std::string& reply)> onLeft,
                               std::function<void()> onError) {
    ZubNetworkExtensions::SubmitOnce(
        post(addressNow("/NewMatch/LeaveQueue"), {{"queueid", std::to_string(queueId)}}), *owner_,
        std::move(onLeft), [onError = std::move(onError)](const HttpStatusException&) { onError(); });
}

void PlayOnlineNet::AcceptChallenge(int challengeId, OnlineGameType gameType, std::optional<int> deckId) {
    platform::WebPairs form{
        {"challengeid", std::to_string(challengeId)}, {"playerdata", " "}, {"mmdata", MatchData(gameType)}};
    if (deckId != noDeck) form.emplace_back("deckslotid", deckId ? std::to_string(*deckId) : "");
    DoNetwork::PushSubmitOnce(post(address("/NewMatch/AcceptChallenge"), form), "Accepting challenge...",
                              comeBack);
}

void PlayOnlineNet::RejectChallenge(int challengeId) {
    DoNetwork::PushSubmitOnce(
        post(addressNow("/NewMatch/RejectChallenge"), {{"challengeid", std::to_string(challengeId)}}),
        "Rejecting challenge...", comeBack);
}

} // namespace quelt

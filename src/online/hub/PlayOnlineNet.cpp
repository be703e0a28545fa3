#include "online/hub/PlayOnlineNet.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"
#include "gamecontrol/BattleboardStartPoint.h"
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
#include "online/MatchOnItsWay.h"
#include "shell/nav/Nav2Manager.h"

#include <algorithm>

namespace quelt {

namespace {

constexpr int noDeck = -1;

// What the hub has led to last, or 0. A game and a draft that run at the same time are remembered apart, else
// they would take turns with the player.
int seenGame = 0;
int seenDraft = 0;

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
    if (!LoginInfo::IsSignedIn()) throw zub::Error("You are no longer signed in.");
    const std::string text = OnlineMoves(gameId).DecryptReply(reply);
    const OnlineGameItem game = OnlineGameItem::OfReply(zub::ObjectExtensions::ParseJson(text));
    std::vector<QueltServerCore::GameMovePtr> moves = OnlineMoves::OfGameReply(text);
    // Not the text: it holds the opponent's hand, and the log goes into bug reports.
    zub::ZubLogger::Log("[GameMovesLoaded] res = game {0}, {1} moves", gameId, moves.size());
    Nav2Manager::Instance()->SetupPop(1);
    MatchOnItsWay::Lead(OnlineMatch::Game(gameId),
                        [&] { BattleboardStartPoint::PushOnlineBoard(game, std::move(moves)); });
}

void loadGame(int gameId) {
    seenGame = gameId;
    MatchOnItsWay::Lead(OnlineMatch::Game(gameId), [gameId] {
        DoNetwork::PushSubmitOnce(PlayOnlineNet::GameRequest(gameId), "Loading game",
                                  [gameId](const std::string& reply) { openBoard(gameId, reply); });
    });
}

} // namespace

ZubNetworkRequest PlayOnlineNet::GameRequest(int gameId) {
    const std::string url =
        address(zub::Format("/Game/ListMoves?GameId={0}&ts={1}", gameId, ZubNetwork::Timestamp()));
    return ZubNetworkRequest::Get(url, LoginInfo::Instance()->GetAuthHeaders());
}

void PlayOnlineNet::ForgetSeen() {
    seenGame = seenDraft = 0;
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
    if (!MatchOnItsWay::Is(OnlineMatch::Game(gameId))) loadGame(gameId);
}

void PlayOnlineNet::ResumeGame(int gameId) {
    if (gameId == seenGame || MatchOnItsWay::Is(OnlineMatch::Game(gameId))) return;
    // Its clock runs: what the player has opened a moment ago can wait.
    if (MatchOnItsWay::IsAny()) Nav2Manager::Instance()->SetupPop(1);
    loadGame(gameId);
}

void PlayOnlineNet::StartDraft(int draftId) {
    seenDraft = draftId;
    DraftStartPoint::PushStartDraftScreen(draftId);
}

void PlayOnlineNet::ResumeDraft(int draftId) {
    if (draftId != seenDraft && !MatchOnItsWay::IsAny()) StartDraft(draftId);
}

void PlayOnlineNet::StartMatch(int id) {
    const auto load = [id](const std::string& reply) {
        if (listsDraft(JsonActivityResponse::Parse(reply), id)) {
            seenDraft = id;
            return DraftStartPoint::RestartDraftScreen(id);
        }
        Nav2Manager::Instance()->SetupPop(1);
        loadGame(id);
    };
    MatchOnItsWay::Lead(OnlineMatch::Either(id),
                        [&] { DoNetwork::PushSubmitOnce(activityRequest(), "Loading game", load); });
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

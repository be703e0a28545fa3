#include "devtools/onlinetest/OnlineTestController.h"

#include "ai/LegalMoves.h"
#include "ai/VaskAi2.h"
#include "cards/XmlLoaders.h"
#include "client/LoginInfo.h"
#include "engine/GameContext.h"
#include "engine/Scenario.h"
#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Text.h"
#include "net/login/LoginStarter.h"
#include "net/www/FailureText.h"
#include "net/www/WwwCall.h"
#include "net/www/ZubNetworkExtensions.h"
#include "online/hub/ActivityList.h"
#include "online/hub/PlayOnlineNet.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "shell/nav/Nav2Manager.h"

#include <nlohmann/json.hpp>

namespace quelt {

using namespace QueltServerCore;
using platform::Operation;
using platform::Required;
using zub::Field;
using This = OnlineTestController;
using Verdict = OnlineSeat::Verdict;

namespace {

constexpr double refreshTime = 10;
constexpr int moveTimeout = 10;
constexpr std::size_t shownLines = 12;

const zub::Member members[] = {
    Required(Field<&This::logText>("logText")),
    Required(Field<&This::btnPause>("btnPause")),
    Required(Field<&This::_sender>("_sender")),
    Required(Field<&This::_poller>("_poller")),
    Required(Field<&This::nextGameBtn>("nextGameBtn")),
    Operation<&This::Reset>("Reset"),
    Operation<&This::PauseAi>("PauseAi"),
    Operation<&This::ConcedeAi>("ConcedeAi"),
};

} // namespace

const zub::MemberTable This::Members{"OnlineTestController", &Component::Members, members};

void This::OnStart() {
    if (LoginInfo::IsSignedIn()) return SetUp();
    ShowLog("Nobody is signed in. Reset leads there.");
}

void This::SetUp() {
    seat_.reset();
    mGameState.reset();
    isConceding_ = aiOnPause = false;
    btnPause->SetText("PauseAi");
    nextGameBtn->SetActive(false);
    StopRoutine(_lobbyRefresh);
    _lobbyRefresh = StartRoutine(RefreshLobby());
}

void This::Reset(std::string message) {
    if (!LoginInfo::IsSignedIn())
        return LoginStarter::Open([] { Nav2Manager::Instance()->PushScreen("OnlineTest"); });
    ShowLog("Game reset on: " + message);
    SetUp();
}

void This::ShowLog(const std::string& text) {
    if (!lines_.empty() && lines_.back() == text) return;
    zub::ZubLogger::Log("[OnlineTest] " + text);
    lines_.push_back(text);
    if (lines_.size() > shownLines) lines_.pop_front();
    logText->SetText(zub::Join({lines_.begin(), lines_.end()}, "\n"));
}

// --- Looking for a game ---

zub::Routine This::RefreshLobby() {
    while (true) {
        ShowLog("Looking for game");
        PlayOnlineNet(*this).RefreshGames([this](const JsonActivityResponse& games) { TakeGames(games); },
                                          [this](const std::string& message) { ShowLog(message); });
        co_await zub::Seconds(refreshTime);
    }
}

void This::TakeGames(const JsonActivityResponse& games) {
    if (!IsLooking()) return;
    int gameId = 0;
    for (const auto& item : games.gamesList) {
        if (!item->ActionNeeded) continue;
        if (const auto* game = dynamic_cast<const JsonActivityGameItem*>(item.get())) gameId = game->GameId;
    }
    if (gameId) Open(gameId);
}

void This::Open(int gameId) {
    StopRoutine(_lobbyRefresh);
    ShowLog("Game found");
    ZubNetworkExtensions::SubmitOnce(
        PlayOnlineNet::GameRequest(gameId), *this,
        [this, gameId](const std::string& reply) {
            if (!IsLooking()) StartGame(gameId, reply);
        },
        [this](const HttpStatusException& error) { Reset(FailureText(error)); });
}

void This::StartGame(int gameId, const std::string& reply) try {
    const std::string text = OnlineMoves(gameId).DecryptReply(reply);
    seat_.emplace(OnlineGameItem::OfReply(zub::ObjectExtensions::ParseJson(text)));
    const StartBattleboardDetails details = seat_->Details(OnlineMoves::OfGameReply(text), false,
                                                           CardLibrary(std::make_shared<OrvelXmlLoader>()));
    GameContext game(details.ReplayData.State);
    details.startup(game);
    mGameState = game.State;
    for (const GameMovePtr& move : details.ReplayData.Moves) Execute(move);
    seat_->Connect({_sender->endpoint, _poller->endpoint, moveTimeout}, *this);
    ShowLog("Game started");
} catch (...) {
    Reset(FailureText(std::current_exception()));
}

// --- Playing ---

void This::OnFrame() {
    if (!seat_) return;
    try {
        Play();
    } catch (...) {
        zub::ZubLogger::LogException(std::current_exception());
        Reset("On abnormal sutiation");
    }
}

void This::Play() {
    const OnlineSeat::News news = seat_->Receive();
    if (news.Error) return Reset("Network Error!");
    if (news.End && !mGameState->GameEnded()) Execute(news.End);
    if (!seat_->IsAllSent()) return;
    if (mGameState->GameEnded()) {
        ShowLog(zub::Format("Game ended: winner - {0}. Reason: {1}",
                            mGameState->GetPlayer(mGameState->WinnerId()).Name(),
                            zub::ToText(mGameState->EndGameReason())));
        return Reset("Game ended");
    }
    const bool isOwnTurn = mGameState->ActingPlayer().PlayerId() == seat_->PlayerId();
    nextGameBtn->SetActive(!isOwnTurn && seat_->Game().Timing == GameTiming::Async);
    isOwnTurn ? MakeMove() : TakeMove();
}

void This::MakeMove() {
    if (aiOnPause || isConceding_) return;
    ShowLog("Making a move");
    VaskAi2 ai(*mGameState);
    const GameMovePtr move = LegalMoves::NextMove(ai, GameContext(*mGameState));
    Execute(move);
    if (seat_->Send(*move, *mGameState) != SendResult::Ok) Reset("OnDisconnect");
}

void This::TakeMove() {
    const std::optional<OnlineSeat::Taken> taken = seat_->Take(*mGameState);
    if (!taken) return ShowLog("Waiting for move");
    if (taken->Is == Verdict::OutOfSync) return Reset("OnDisconnect");
    if (taken->Is == Verdict::Invalid) return Reset("Invalid move: " + zub::ToText(taken->Result));
    if (taken->Is == Verdict::TooLate) return;
    ShowLog("Incoming move");
    Execute(taken->Move);
}

void This::Execute(const GameMovePtr& move) {
    mGameState = move->ProcessMove(GameContext(*mGameState)).State;
}

void This::PauseAi() {
    aiOnPause = !aiOnPause;
    btnPause->SetText(aiOnPause ? "Resume Ai" : "PauseAi");
}

// The server tells when it has taken effect.
void This::ConcedeAi() {
    if (!seat_ || std::exchange(isConceding_, true)) return;
    seat_->Concede(
        *this, [] {},
        [this](const HttpStatusException& error) {
            ShowLog(FailureText(error));
            isConceding_ = false;
        });
}

} // namespace quelt

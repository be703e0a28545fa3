#include "online/gloamdraft/DraftNetworkGame.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Clock.h"
#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"
#include "net/rtnet/RtNet.h"
#include "net/rtnet/WebsocketReader.h"
#include "net/www/ZubNetwork.h"
#include "net/www/ZubNetworkExtensions.h"
#include "online/gloamdraft/core/GloamDraftLogic.h"
#include "online/gloamdraft/DraftRecords.h"
#include "platform/core/WebForm.h"

#include <algorithm>

namespace quelt {

using Move = GloamDraftMoveData;
using Moves = std::vector<Move>;

namespace {

constexpr double pingSeconds = 15;
constexpr int refusedPick = 409;
// Hides the clock until the server tells the time.
constexpr float unknownTime = 9000;

double now() {
    return zub::Clock::Current().Time();
}

DraftChannel::SendReturn parseSendReturn(const std::string& text) {
    zub::ZubLogger::Log("Received SendReturn " + text);
    const auto answer = zub::ObjectExtensions::DeSerializeJson<DraftSendReturn>(text);
    if (answer.result != "OK") throw zub::Error("Expecting OK result");
    return {{answer.draftStatus, answer.secondsLeft, answer.gameId, answer.winnerId}, {}};
}

// The calls of one draft.
struct Exchange {
    DraftNetworkConfig Config;
    platform::Handle<platform::Component> Owner;

    void Send(const RTNetState& state, const Move& pick,
              std::function<void(DraftChannel::SendReturn)> onAnswer,
              std::function<void(std::exception_ptr)> onError) const {
        const auto refuse = [onError] {
            onError(std::make_exception_ptr(HttpStatusException(refusedPick, "Error message")));
        };
        ZubNetworkExtensions::Submit<DraftChannel::SendReturn>(
            ZubNetworkRequest::JsonPost(Config.SendUrl, {{"Auth", Config.AuthToken}},
                                        DraftNetworkGame::FormatSend(Config.draftId, state.MoveOrder, pick)),
            *Owner, &parseSendReturn, std::move(onAnswer),
            {.timeout = Config.callTimeout, .errorStatusCode = refusedPick, .errorCallback = refuse});
    }

    void Poll(const RTNetState& state, RtNet::Answer<DraftChannel> onAnswer) const {
        const std::string url = zub::Format("{0}?draftid={1}&moveorder={2}&ts={3}", Config.PollUrl,
                                            Config.draftId, state.MoveOrder, ZubNetwork::Timestamp());
        const auto parse = [order = state.MoveOrder](const std::string& text) {
            DraftChannel::Message news = DraftNetworkGame::ParseMoves(text);
            if (news.Payload.empty()) news.FirstPayloadMoveOrder = order;
            return news;
        };
        ZubNetworkExtensions::Submit<DraftChannel::Message>(
            ZubNetworkRequest::Get(url, {{"Auth", Config.AuthToken}}), *Owner, parse, std::move(onAnswer),
            {.timeout = Config.callTimeout});
    }

    void Listen(RtNet::Answer<DraftChannel> onMessage) const {
        RtWebSocket::Connect(
            *Owner, Config.WebsocketUrl,
            // What can't be read is logged, and the next poll brings it.
            [onMessage](const std::string& text) { onMessage(DraftNetworkGame::ParseMoves(text)); },
            pingSeconds);
    }
};

// Where the round of now begins.
Moves::const_iterator roundOf(const Moves& moves) {
    const auto last = std::ranges::find_if(moves.rbegin(), moves.rend(), &GloamDraftLogic::IsRecieve5);
    if (last == moves.rend()) throw zub::Error("The server has sent a draft without cards.");
    return std::prev(last.base());
}

DraftUiInputMode inputFor(const DraftUiGameState& state) {
    switch (state.CurrentState) {
    case DraftUiStateEnum::Received5:
        return DraftUiInputMode::Send1;
    case DraftUiStateEnum::Received4:
        return DraftUiInputMode::Send2;
    default:
        return DraftUiInputMode::Wait;
    }
}

bool fits(const Move& pick, const DraftUiGameState& state) {
    if (inputFor(state) == DraftUiInputMode::Wait) return false;
    try {
        GloamDraftLogic::CheckMove(pick, {GloamDraftMoveType::receive, state.LastReceive});
        return true;
    } catch (const GloamDraftMoveException&) {
        return false;
    }
}

} // namespace

void DraftNetworkGame::CheckMoves(const Moves& moves) {
    roundOf(moves);
    DraftUiGameState state;
    for (const Move& move : moves) state = state.Execute(move);
}

std::string DraftNetworkGame::ChannelAddress(const std::string& server, int draftId) {
    const char* prefix = QueltClientConfig::IsDevEnvironment.Value() ? "queltdev" : "quelt";
    return zub::Format("{0}?channel={1}-gloamdraft-{2}&token={3}", server, prefix, draftId,
                       platform::EscapeUriData(LoginInfo::Instance()->UserToken()));
}

std::string DraftNetworkGame::FormatSend(int draftId, int moveOrder, const Move& pick) {
    DraftMoveSend move;
    move.draftId = std::to_string(draftId);
    move.moveOrder = std::to_string(moveOrder);
    move.moveData = pick;
    return zub::ObjectExtensions::SerializeJson(move);
}

DraftChannel::Message DraftNetworkGame::ParseMoves(const std::string& text) {
    zub::ZubLogger::Log("ParseMoves " + text);
    const auto news = zub::ObjectExtensions::DeSerializeJson<DraftMoveReturn>(text);
    return {news.movesFirstMoveOrder,
            {news.status, news.secondsLeft, news.gameId, news.WinnerId, news.MissedTurns},
            news.moves,
            {}};
}

void DraftNetworkGame::StartNet(platform::Component& owner, DraftNetworkConfig config) {
    config_ = std::move(config);
    userId_ = LoginInfo::Instance()->UserId();
    InitMoves();
    const Exchange exchange{config_, owner};
    channel_ = RtNet::Connect<DraftChannel>(std::bind_front(&Exchange::Send, exchange),
                                            std::bind_front(&Exchange::Poll, exchange),
                                            std::bind_front(&Exchange::Listen, exchange), owner,
                                            static_cast<int>(config_.moves.size()) + 1, config_.pollTimeout);
}

// The board shows the round of now from its start.
void DraftNetworkGame::InitMoves() {
    const Moves& moves = config_.moves;
    const auto round = roundOf(moves);
    for (auto move = moves.begin(); move != round; ++move) state_ = state_.Execute(*move);
    queue_.push_back(DraftUiInitMove{config_.oppName, config_.timeLeft.value_or(unknownTime), state_});
    for (auto move = round; move != moves.end(); ++move) {
        DraftUiReceiveMove shown = Show(*move);
        // Only what comes last is still to be decided.
        if (std::next(move) != moves.end()) shown.InputMode = DraftUiInputMode::Null;
        queue_.push_back(std::move(shown));
    }
}

std::optional<DraftUiMove> DraftNetworkGame::ReceiveMove() {
    using Next = std::optional<DraftUiMove>;
    if (!queue_.empty()) {
        Next next = std::move(queue_.front());
        queue_.pop_front();
        return next;
    }
    if (isOver_) return {};
    return channel_->Receive().MatchExt(
        [this](const Move& move) -> Next {
            zub::ZubLogger::Log("DraftNetworkGame received " + zub::ObjectExtensions::SerializeJson(move));
            if (GloamDraftLogic::IsEndMove(move)) return DraftUiEndGameMove();
            try {
                DraftUiReceiveMove hand = Show(move);
                hand.TimeLeft = static_cast<float>(timeIsUpAt_ - now());
                return hand;
            } catch (const zub::ArgumentError& error) {
                return Reload(error.Message());
            }
        },
        [this](const RTNetRcvStatus<DraftStatusReturn>& news) { return Tell(news); },
        [this](std::exception_ptr error) -> Next { return Reload(zub::MessageOf(error)); },
        []() -> Next { return {}; });
}

void DraftNetworkGame::SubmitMove(const std::vector<std::string>& cards) {
    const Move pick{GloamDraftMoveType::send, cards};
    // When the time is up, the server may have been faster.
    if (isOver_ || !fits(pick, state_))
        return zub::ZubLogger::LogWarning("The draft has gone on without a pick");
    if (channel_->Send(pick) == SendResult::Ok)
        queue_.push_back(Show(pick));
    else
        queue_.push_back(Reload("A pick was out of turn"));
}

DraftUiReceiveMove DraftNetworkGame::Show(const Move& move) {
    state_ = state_.Execute(move);
    return {.Move = move,
            .GameState = state_,
            .InputMode = inputFor(state_),
            .InputModeCallback = [this](const std::vector<std::string>& cards) { SubmitMove(cards); }};
}

std::optional<DraftUiMove> DraftNetworkGame::Tell(const RTNetRcvStatus<DraftStatusReturn>& news) {
    const DraftStatusReturn& status = news.Status;
    if (status.gameId) {
        isOver_ = true;
        config_.onEnd(status.gameId);
        return DraftUiEndGameMove();
    }
    switch (status.Status) {
    case DraftStatus::InProgress: {
        // Else the time of an earlier hand would close this one.
        if (news.IsOld) return {};
        timeIsUpAt_ = now() + status.SecondsLeft;
        DraftUiTimerMove clock{.TimeLeft = status.SecondsLeft};
        if (news.IsSend && !news.IsSending) clock.NextGameAction = config_.nextGameAction;
        if (status.missedTurns) {
            clock.MissedTurns = *status.missedTurns;
            clock.MissedTurnsAction = config_.onMissedTurn;
        }
        return clock;
    }
    case DraftStatus::Finished:
        // Its game may still come.
        config_.onEnd({});
        return DraftUiEndGameMove();
    case DraftStatus::P1Timeout:
    case DraftStatus::P2Timeout:
    case DraftStatus::BothTimeout:
    case DraftStatus::P1Concede:
    case DraftStatus::P2Concede:
        isOver_ = true;
        config_.onConcedeTimeout(GetStatusMessageForGameEnd(status.Status, status.winnerId));
        return DraftUiEndGameMove{status.Status};
    }
    // Some newer end.
    return DraftUiEndGameMove();
}

DraftUiMove DraftNetworkGame::Reload(const std::string& message) {
    isOver_ = true;
    return DraftReloadGameMove{config_.onReload, message};
}

std::string DraftNetworkGame::GetStatusMessageForGameEnd(DraftStatus status,
                                                         std::optional<int> winnerId) const {
    const bool hasWon = winnerId == userId_;
    const std::string lead = hasWon ? "You have won!\n<size=20> " : "You have lost! ";
    const std::string subject = hasWon ? "Your opponent" : "You";
    switch (status) {
    case DraftStatus::P1Timeout:
    case DraftStatus::P2Timeout:
        return lead + subject + " timed out";
    case DraftStatus::P1Concede:
    case DraftStatus::P2Concede:
        return lead + subject + " conceded";
    default:
        return lead;
    }
}

} // namespace quelt

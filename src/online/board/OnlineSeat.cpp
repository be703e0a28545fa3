#include "online/board/OnlineSeat.h"

#include "cards/Deck.h"
#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "engine/GameContext.h"
#include "engine/Scenario.h"
#include "foundation/Format.h"
#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Text.h"
#include "gamecontrol/saves/LocalGame.h"
#include "net/www/ZubNetworkExtensions.h"

#include <nlohmann/json.hpp>

namespace quelt {

using namespace QueltServerCore;

namespace {

constexpr int startHealth = 30;

GamePlayer playerOf(int id, const std::string& name, const std::string& avatar, const std::string& playmat,
                    const std::string& deck, const std::string& userId) {
    GamePlayer player({id, name, avatar, playmat, std::make_shared<const DeckOptions>(deck), false,
                       zub::TryParseInt(userId).value_or(0)},
                      startHealth);
    player.IsFirst = id == 0;
    return player;
}

LocalGame::Players playersOf(const OnlineGameItem& game) {
    return {playerOf(0, game.P1, game.P1Avatar, game.P1Playmat, game.P1Deck, game.P1Id),
            playerOf(1, game.P2, game.P2Avatar, game.P2Playmat, game.P2Deck, game.P2Id)};
}

// The move that ended a game before it was opened; none while it goes on, and when the last move ended it.
GameMovePtr endMoveOf(const OnlineGameItem& game, int playerId) {
    const int winner = game.WinnerIdx == playerId + 1 ? playerId : 1 - playerId;
    if (zub::EqualsIgnoreCase(game.EndReason, zub::ToText(EndGameReason::Concede)))
        return std::make_shared<ConcedeMove>(1 - winner);
    if (game.EndReason == "timeout") return std::make_shared<EndGameMove>(winner);
    return nullptr;
}

// Whom the move leaves to act, or who has won, as the server notes it.
std::string moveTypeOf(const GameState& after) {
    return after.GameEnded() ? zub::Format("win{0}", after.WinnerId() + 1)
                             : zub::Format("nextplayer{0}", after.ActingPlayer().PlayerId() + 1);
}

std::string clientDataOf(const GameState& state) {
    const GamePlayer &first = state.GetPlayer(0), &second = state.GetPlayer(1);
    const nlohmann::ordered_json data{{"player0", first.Name()},
                                      {"player0health", first.Health},
                                      {"player1", second.Name()},
                                      {"player1health", second.Health}};
    return zub::ObjectExtensions::PrintJson(data);
}

bool makesSomebodyElseLose(const GameMove& move) {
    const int sender = move.SenderIdx - 1;
    if (const auto* end = dynamic_cast<const EndGameMove*>(&move)) return end->WinnerId != 1 - sender;
    const auto* concession = dynamic_cast<const ConcedeMove*>(&move);
    return concession && concession->LoserId != sender;
}

bool endsTheGame(const GameMove& move) {
    return dynamic_cast<const EndGameMove*>(&move) || dynamic_cast<const ConcedeMove*>(&move);
}

} // namespace

OnlineSeat::OnlineSeat(OnlineGameItem game)
    : game_(std::move(game)), playerId_(game_.myIndex() - 1), isDev_(LoginInfo::Instance()->IsDev()),
      authHeaders_(LoginInfo::Instance()->GetAuthHeaders()) {}

StartBattleboardDetails OnlineSeat::Details(std::vector<GameMovePtr> moves, bool streamingMode,
                                            const CardLibrary& library) const {
    if (GameMovePtr end = endMoveOf(game_, playerId_)) moves.push_back(std::move(end));
    StartBattleboardDetails details = LocalGame::After(
        std::move(moves), zub::ZubRandom(game_.Seed), playersOf(game_),
        game_.Timing == GameTiming::RealTime ? GameType::Realtime : GameType::Asynchronous, library);
    details.localPlayerId = playerId_;
    details.StreamingMode = streamingMode;
    details.AllowDeckView = !streamingMode && game_.GameType != OnlineGameType::Beginner &&
                            game_.GameType != OnlineGameType::Random30;
    return details;
}

void OnlineSeat::Connect(const OnlineMoves::Calls& calls, platform::Component& owner) {
    channel_ = OnlineMoves::Connect(game_, calls, owner);
}

OnlineSeat::News OnlineSeat::Receive() {
    News news;
    if (!channel_ || isOver_) return news;
    const auto item = channel_->Receive();
    item.MatchPayload([this](const QueltNetworkReceiveMessage& message) { moves_.push_back(message); });
    item.MatchStatusExt([&](const RTNetRcvStatus<Status>& status) {
        if (!status.IsOld) news.Clocks = status.Status;
        news.End = EndOf(status.Status);
    });
    item.MatchException([&](std::exception_ptr error) { news.Error = error; });
    isOver_ = news.End || news.Error;
    return news;
}

GameMovePtr OnlineSeat::EndOf(const Status& status) const {
    const int winner = status.Winner == "P1Win" ? 0 : 1;
    if (status.WinReason == "timeout") return std::make_shared<EndGameMove>(winner);
    if (status.WinReason == "concede") return std::make_shared<ConcedeMove>(1 - winner);
    return nullptr;
}

SendResult OnlineSeat::Send(const GameMove& move, const GameState& after) {
    const std::string record = GameMove::Serialize(move);
    zub::ZubLogger::Log("[SendMove] move = " + record);
    return channel_->Send({moveTypeOf(after), {clientDataOf(after)}, {record}});
}

std::optional<OnlineSeat::Taken> OnlineSeat::Take(const GameState& state) {
    if (moves_.empty()) return std::nullopt;
    const QueltNetworkReceiveMessage message = std::move(moves_.front());
    moves_.pop_front();
    zub::ZubLogger::LogWarning(zub::Format("[OnGameEvent] >>> message.Move = {0} | type = {1}",
                                           GameMove::Serialize(*message.Move),
                                           static_cast<int>(message.NetworkMessageType)));
    Taken taken{.Move = message.Move,
                .Clocks = {message.P1GameTimeoutSeconds, message.P2GameTimeoutSeconds,
                           message.P1TurnTimeoutSeconds, message.P2TurnTimeoutSeconds}};
    if (isOver_ || state.GameEnded()) {
        taken.Is = Verdict::TooLate;
    } else if (dynamic_cast<const PassMove*>(message.Move.get()) && !IsAllSent()) {
        zub::ZubLogger::Log("[OnGameEvent] OUT OF SYNC!");
        taken.Is = Verdict::OutOfSync;
    } else {
        taken.Result = Check(*message.Move, state);
        if (taken.Result != MoveValidationResult::Valid)
            taken.Is = Verdict::Invalid;
        else
            isOver_ = endsTheGame(*message.Move);
    }
    return taken;
}

MoveValidationResult OnlineSeat::Check(const GameMove& move, const GameState& state) const {
    if (!isDev_ && makesSomebodyElseLose(move)) return MoveValidationResult::InvalidAction;
    return move.MoveValid(GameContext(state), isDev_);
}

void OnlineSeat::Concede(platform::Component& owner, std::function<void()> onDone,
                         std::function<void(const HttpStatusException&)> onError) const {
    const std::string url =
        zub::Format("{0}/Game/Concede?gameid={1}", QueltClientConfig::GameServerUrl(), game_.GameId);
    ZubNetworkExtensions::SubmitOnce(
        ZubNetworkRequest::Post(url, authHeaders_), owner,
        [onDone = std::move(onDone)](const std::string&) { onDone(); }, std::move(onError));
}

} // namespace quelt

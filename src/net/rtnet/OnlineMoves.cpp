/*
 * Translates between a move channel and the game server for one online game. Connect binds copies
 * of an Exchange into the channel: an own move is encrypted and posted, a poll brings a run of
 * moves, and the websocket brings one move at a time. All three ways go through the same
 * OnlineMoves, whose key depends on the game's id. Duplicates and gaps are left to the channel,
 * which relies on the move order given with each message.
 */
#include "net/rtnet/OnlineMoves.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/AesUtils.h"
#include "foundation/Logging.h"
#include "net/rtnet/NetworkHelpers.h"
#include "net/rtnet/OnlineGameItem.h"
#include "net/rtnet/RtNet.h"
#include "net/rtnet/WebsocketReader.h"
#include "net/www/ZubNetwork.h"
#include "net/www/ZubNetworkExtensions.h"

namespace quelt {

namespace {

constexpr double pollWaitSeconds = 5;
constexpr double pingSeconds = 15;
constexpr int refusedMoveOrder = 409;

using Received = QueltNetworkReceiveMessage;
using Status = QueltNetworkReceiveStatusMessage;

// Leaves Winner and WinReason empty, so EndsWithoutMove is false here. Only a poll's status can
// tell that somebody gave up or ran out of time.
Status statusOf(const NetworkSingleMoveReturn& answer) {
    return {answer.P1GameTimeoutSeconds, answer.P2GameTimeoutSeconds, answer.P1TurnTimeoutSeconds,
            answer.P2TurnTimeoutSeconds};
}

// The moves of one poll all get the same clocks, those of the answer.
Received moveOf(const std::string& record, const Status& clocks, int sender) {
    return {QueltServerCore::GameMove::Deserialize(record),
            clocks.P1GameTimeout,
            clocks.P2GameTimeout,
            clocks.P1TurnTimeout,
            clocks.P2TurnTimeout,
            NetworkMessageType::normal,
            sender};
}

using Channel = OnlineMoveChannel;

// The calls of one game, in the name of one player.
struct Exchange {
    OnlineMoves Moves;
    OnlineMoves::Calls Calls;
    int GameId;
    std::string Token;
    platform::Handle<platform::Component> Owner;

    void Send(const RTNetState& state, const RtnetSendPacket& packet,
              std::function<void(Channel::SendReturn)> onAnswer,
              std::function<void(std::exception_ptr)> onError) const {
        const auto request = ZubNetworkRequest::JsonPost(QueltClientConfig::GameServerUrl() + Calls.Send,
                                                         {{"Auth", Token}}, Moves.WriteSend(state, packet));
        // A game that somebody has given up, or whose time is out, takes no moves any more. Then there is no
        // error: its end is the answer.
        const auto refuse = [exchange = *this, state, onAnswer, onError] {
            // Asks from the refused move's own order. If move 7 is refused and the poll says
            // "concede", that status becomes the answer to the send; otherwise the channel gets a
            // 409 as its final error. Moves in this poll's message are not passed on.
            exchange.Poll(state, [onAnswer, onError](const Channel::Message& message) {
                if (message.Status.EndsWithoutMove()) return onAnswer({message.Status, message.NextEtag});
                onError(std::make_exception_ptr(HttpStatusException(refusedMoveOrder, "Error message")));
            });
        };
        ZubNetworkExtensions::Submit<Channel::SendReturn>(
            request, *Owner,
            [moves = Moves](const std::string& reply) { return moves.ParseSendReturn(reply); }, onAnswer,
            {.timeout = Calls.Timeout, .errorStatusCode = refusedMoveOrder, .errorCallback = refuse});
    }

    void Poll(const RTNetState& state, RtNet::Answer<Channel> onAnswer) const {
        const std::string url =
            zub::Format("{0}{1}&MoveOrder={2}&GameId={3}&ts={4}", QueltClientConfig::GameServerUrl(),
                        Calls.Poll, state.MoveOrder, GameId, ZubNetwork::Timestamp());
        // The order asked for is kept with the parser, because it numbers the moves in the reply.
        const auto parse = [moves = Moves, order = state.MoveOrder](const std::string& reply) {
            return moves.ParseMoves(order, reply);
        };
        ZubNetworkExtensions::Submit<Channel::Message>(ZubNetworkRequest::Get(url, {{"Auth", Token}}), *Owner,
                                                       parse, onAnswer, {.timeout = Calls.Timeout});
    }

    void Listen(const std::string& url, RtNet::Answer<Channel> onMessage) const {
        const auto read = [moves = Moves, onMessage](const std::string& message) {
            zub::ZubLogger::Log("Received from socket " + message);
            // A message that fails here leaves the channel's move order as it was, so the same
            // move is asked for again. What onMessage throws is caught too.
            try {
                onMessage(moves.ParseSocketMessage(message));
            } catch (...) {
                // The next poll brings the move.
                zub::ZubLogger::LogWarning("Dropped: " + zub::MessageOf(std::current_exception()));
            }
        };
        RtWebSocket::Connect(*Owner, url, read, pingSeconds);
    }
};

} // namespace

std::shared_ptr<OnlineMoveChannel> OnlineMoves::Connect(const OnlineGameItem& game, const Calls& calls,
                                                        platform::Component& owner) {
    const Exchange exchange{OnlineMoves(game.GameId), calls, game.GameId, LoginInfo::Instance()->UserToken(),
                            owner};
    // With LastMoveOrder 12 the channel expects move 13, and its first poll asks from there. The
    // receiver may capture locals by reference because RtNet::Connect calls it before returning;
    // Send and Poll run later and hold their own copies.
    return RtNet::Connect<Channel>(
        std::bind_front(&Exchange::Send, exchange), std::bind_front(&Exchange::Poll, exchange),
        [&](RtNet::Answer<Channel> onMessage) { exchange.Listen(game.WebsocketGameUrl, onMessage); }, owner,
        game.LastMoveOrder + 1, pollWaitSeconds);
}

OnlineMoves::OnlineMoves(int gameId) : gameId_(gameId), key_(QueltClientConfig::networkKey().Salt(gameId)) {}

// One unreadable move fails the whole list, whereas ParseMoves keeps those before it.
std::vector<QueltServerCore::GameMovePtr> OnlineMoves::OfGameReply(const std::string& reply) {
    std::vector<QueltServerCore::GameMovePtr> moves;
    for (const NetworkMoveInfo& sent :
         zub::ObjectExtensions::DeSerializeJson<QueltNetworkListMovesReturn>(reply).moves) {
        std::shared_ptr<QueltServerCore::GameMove> move =
            QueltServerCore::GameMove::Deserialize(sent.movedata);
        move->SenderIdx = sent.senderidx;
        moves.push_back(std::move(move));
    }
    return moves;
}

// The move order travels as RowVersion, "7" for order 7; the state's ETag is not sent. The game's
// id stays outside the encrypted data, since the key depends on it.
std::string OnlineMoves::WriteSend(const RTNetState& state, const RtnetSendPacket& packet) const {
    SendData move;
    move.RowVersion = std::to_string(state.MoveOrder);
    move.MoveType = packet.MoveType;
    move.ClientData = packet.ClientData;
    move.MoveData = packet.MoveData;
    SendWrapper wrapper;
    wrapper.gameid = gameId_;
    wrapper.data =
        zub::AesUtils::EncodeAesString(key_, zub::ObjectExtensions::SerializeJson(move)).ToString();
    return zub::ObjectExtensions::SerializeJson(wrapper);
}

OnlineMoveChannel::SendReturn OnlineMoves::ParseSendReturn(const std::string& reply) const {
    const auto answer = zub::ObjectExtensions::DeSerializeJson<NetworkSingleMoveReturn>(DecryptReply(reply));
    return {statusOf(answer), answer.rowversion};
}

// Numbers the moves from moveOrder on. If three moves are asked for from 7 and the second can't be
// read, Payload holds only 7 and Unreadable stands for 8; 9 is left out, as Payload must have no
// gaps.
OnlineMoveChannel::Message OnlineMoves::ParseMoves(int moveOrder, const std::string& reply) const {
    const std::string text = DecryptReply(reply);
    zub::ZubLogger::Log("Received from poll " + std::to_string(moveOrder) + ":" + text);
    const auto list = zub::ObjectExtensions::DeSerializeJson<ListMovesReturnShort>(text);
    // The "secondsleft" values are the clocks for the whole game, the "timeoutleft" values those
    // for the turn.
    const Status status{list.player1secondsleft,
                        list.player2secondsleft,
                        list.player1timeoutleft,
                        list.player2timeoutleft,
                        list.winner,
                        list.winReason};
    Channel::Message message(moveOrder, status, {}, list.rowversion);
    try {
        for (const NetworkMoveInfo& move : list.moves)
            message.Payload.push_back(moveOf(move.movedata, status, move.senderidx));
    } catch (const std::exception&) {
        // A newer client's kind of move, maybe. The clocks and the end of the game count all the same.
        message.Unreadable = std::current_exception();
    }
    return message;
}

// Nobody asked for this move, so its order comes from the message itself. An unreadable move
// throws instead of filling Unreadable.
OnlineMoveChannel::Message OnlineMoves::ParseSocketMessage(const std::string& message) const {
    const auto answer = zub::ObjectExtensions::DeSerializeJson<NetworkSingleMoveReturn>(Decrypt(message));
    const Status status = statusOf(answer);
    return {answer.moveorder, status, {moveOf(answer.movedata, status, answer.senderidx)}, answer.rowversion};
}

std::string OnlineMoves::Decrypt(const std::string& text) const {
    return NetworkHelpers::DecryptAes(text, key_).Value();
}

// A reply wraps the encrypted text in a result message; a socket message is the bare text.
std::string OnlineMoves::DecryptReply(const std::string& reply) const {
    return Decrypt(NetworkHelpers::GetResultMessage(reply).Value());
}

} // namespace quelt

#pragma once

#include "foundation/Aes128Key.h"
#include "net/rtnet/NetworkRecords.h"
#include "net/rtnet/QueltNetworkMessages.h"
#include "net/rtnet/RTNet2.h"

namespace platform {
class Component;
}

namespace quelt {

class OnlineGameItem;

// The move channel of an online game.
using OnlineMoveChannel =
    RTNet2<QueltNetworkReceiveMessage, RtnetSendPacket, QueltNetworkReceiveStatusMessage>;

// How the moves of one online game travel: own moves in encrypted posts, those of the opponent in encrypted
// answers to polls and over the game's websocket.
class OnlineMoves {
public:
    // The calls of the game server.
    struct Calls {
        // Paths below its address.
        std::string Send;
        // Holds a query already.
        std::string Poll;
        // Seconds until a call counts as lost and is made again.
        int Timeout = 10;
    };

    // Joins the game after the last move that the record knows, in the name of whoever is signed in now. All
    // of it ends with the owner. Throws when no message key is configured.
    static std::shared_ptr<OnlineMoveChannel> Connect(const OnlineGameItem& game, const Calls& calls,
                                                      platform::Component& owner);

    explicit OnlineMoves(int gameId);

    // The moves in a whole game reply, once decrypted, each with its sender. Throws when one can't be read.
    static std::vector<QueltServerCore::GameMovePtr> OfGameReply(const std::string& reply);

    // The text in a reply about this game. Throws when it can't be read.
    std::string DecryptReply(const std::string& reply) const;

    // What the server is asked to take, and the readers of its answers. Those throw when they cannot read it.
    std::string WriteSend(const RTNetState& state, const RtnetSendPacket& packet) const;
    OnlineMoveChannel::SendReturn ParseSendReturn(const std::string& reply) const;
    OnlineMoveChannel::Message ParseMoves(int moveOrder, const std::string& reply) const;
    OnlineMoveChannel::Message ParseSocketMessage(const std::string& message) const;

private:
    std::string Decrypt(const std::string& text) const;

    int gameId_;
    zub::Aes128Key key_;
};

} // namespace quelt

#pragma once

#include "foundation/Members.h"
#include "net/rtnet/NetworkTypes.h"

#include <string>
#include <vector>

// The records in which the moves of an online game travel, as the game server writes and reads them. Received
// move records stay JSON texts: GameMove::Deserialize reads them.
namespace quelt {

// A JSON object that is passed on as it is.
struct JsonObject {
    std::string Text = "{}";
};
const zub::ValueType& ValueTypeOf(JsonObject*);

// The plain envelope of an encrypted reply.
struct NetworkEncryptedResult : zub::Bindable {
    const zub::MemberTable& GetMembers() const override;

    NetworkEncryptedResultEnum result = NetworkEncryptedResultEnum::ok;
    std::string data;
    // The server's complaint when the result is `err`.
    std::string message;
};

// One own move, as it is handed to the move channel.
struct RtnetSendPacket {
    // "nextplayer" or "win", and the number (1 or 2) of the player whom it concerns.
    std::string MoveType;
    JsonObject ClientData;
    JsonObject MoveData;
};

// The same under its move order: what is encrypted and sent.
struct SendData : zub::Bindable {
    const zub::MemberTable& GetMembers() const override;

    // The move order in decimal, whatever the name says.
    std::string RowVersion;
    std::string MoveType;
    JsonObject ClientData;
    JsonObject MoveData;
};

struct SendWrapper : zub::Bindable {
    const zub::MemberTable& GetMembers() const override;

    int gameid = 0;
    // The encrypted SendData.
    std::string data;
};

struct NetworkMoveInfo : zub::Bindable {
    const zub::MemberTable& GetMembers() const override;

    int moveorder = 0;
    std::string movedata;
    int senderidx = 0;
};

// The reply to a poll. "secondsleft" is a player's clock for the whole game, "timeoutleft" that for this
// move.
struct ListMovesReturnShort : zub::Bindable {
    const zub::MemberTable& GetMembers() const override;

    float player1secondsleft = 0;
    float player2secondsleft = 0;
    float player1timeoutleft = 0;
    float player2timeoutleft = 0;
    std::string rowversion;
    // Names of QueltNetworkGameResult and QueltNetworkGameEndReason.
    std::string winner;
    std::string winReason;
    std::vector<NetworkMoveInfo> moves;
};

// The reply to a sent move, and a move that comes over the websocket.
struct NetworkSingleMoveReturn : zub::Bindable {
    const zub::MemberTable& GetMembers() const override;

    float P1GameTimeoutSeconds = 0;
    float P2GameTimeoutSeconds = 0;
    float P1TurnTimeoutSeconds = 0;
    float P2TurnTimeoutSeconds = 0;
    std::string rowversion;
    int moveorder = 0;
    std::string movedata;
    int senderidx = 0;
};

struct QueltNetworkGameInfo : zub::Bindable {
    const zub::MemberTable& GetMembers() const override;

    float player1secondsleft = -1;
    float player2secondsleft = -1;
};

struct QueltNetworkListMovesReturn : zub::Bindable {
    const zub::MemberTable& GetMembers() const override;

    QueltNetworkGameInfo game;
    std::string rowversion;
    std::vector<NetworkMoveInfo> moves;
};

using QueltNetworkGetDraftReturn = QueltNetworkListMovesReturn;

} // namespace quelt

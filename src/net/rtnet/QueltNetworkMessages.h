#pragma once

#include "engine/GameMove.h"
#include "net/rtnet/NetworkRecords.h"

#include <functional>

// What online games and drafts hear of the messages that come and go.
namespace quelt {

// A received message.
struct INetworkMessage {
    explicit INetworkMessage(quelt::NetworkMessageType type = quelt::NetworkMessageType::unknown)
        : NetworkMessageType(type) {}
    virtual ~INetworkMessage() = default;

    quelt::NetworkMessageType NetworkMessageType;
};

// A message to send.
struct ISendNetworkMessage {
    virtual ~ISendNetworkMessage() = default;

    int MessageSequenceNum = 0;
    std::function<void(ISendNetworkMessage&)> OnSentAction;
};

// A message of an online game in the server's own words; empty for moves that were received and read.
struct QueltNetworkMessage {
    int GameId = 0;
    std::string MoveData;
    std::string MoveType;
    std::string ClientData;
    std::string RowVersion;
};

// A received move, with the clocks of both players in seconds: for the whole game, and for one move.
struct QueltNetworkReceiveMessage : QueltNetworkMessage, INetworkMessage {
    // The sender as the server names it counts, whatever the move's record says.
    QueltNetworkReceiveMessage(std::unique_ptr<QueltServerCore::GameMove> move, float p1GameSeconds,
                               float p2GameSeconds, float p1TurnSeconds, float p2TurnSeconds,
                               quelt::NetworkMessageType type, int senderIdx)
        : INetworkMessage(type), P1GameTimeoutSeconds(p1GameSeconds), P2GameTimeoutSeconds(p2GameSeconds),
          P1TurnTimeoutSeconds(p1TurnSeconds), P2TurnTimeoutSeconds(p2TurnSeconds) {
        move->SenderIdx = senderIdx;
        Move = std::move(move);
    }

    QueltServerCore::GameMovePtr Move;
    float P1GameTimeoutSeconds;
    float P2GameTimeoutSeconds;
    float P1TurnTimeoutSeconds;
    float P2TurnTimeoutSeconds;
};

// The same for drafts.
struct QueltGloamDraftMessage {
    int DraftId = 0;
    int RoundNumber = 0;
    std::vector<std::string> CardsToKeep, CardsToPass;
    std::string RowVersion;
};
struct QueltGloamDraftReceiveMessage : QueltGloamDraftMessage, INetworkMessage {
    JsonObject jsonData;
};
struct QueltGloamDraftSendMessage : QueltGloamDraftMessage, ISendNetworkMessage {};

// How an online game stands.
struct QueltNetworkReceiveStatusMessage {
    float P1GameTimeout = 0;
    float P2GameTimeout = 0;
    float P1TurnTimeout = 0;
    float P2TurnTimeout = 0;
    // Names of QueltNetworkGameResult and QueltNetworkGameEndReason; both empty while nothing is said about
    // the game's end.
    std::string Winner;
    std::string WinReason;

    // Whether somebody has given up, or was out of time.
    bool EndsWithoutMove() const { return WinReason == "concede" || WinReason == "timeout"; }
};

} // namespace quelt

#pragma once

#include "foundation/RecordValues.h"
#include "net/rtnet/OnlineGameItem.h"
#include "online/gloamdraft/core/DraftStatus.h"
#include "online/gloamdraft/core/GloamDraftMoveData.h"

// What the game server tells of a draft. Moves are those of the signed-in player alone, numbered from 1.
namespace quelt {

// A draft from its beginning.
struct DraftLoadMoves : zub::Bindable {
    const zub::MemberTable& GetMembers() const override;

    std::vector<GloamDraftMoveData> moves;
    float secondsLeft = 0;
    GameTiming timing = GameTiming::RealTime;
    std::string oppName;
    std::optional<int> gameId;
    DraftStatus status = DraftStatus::InProgress;
    std::optional<int> WinnerId;
};

// What has happened since some move: the answer to a poll, and each text of the draft's websocket.
struct DraftMoveReturn : zub::Bindable {
    const zub::MemberTable& GetMembers() const override;

    std::vector<GloamDraftMoveData> moves;
    // The number of the first of these.
    int movesFirstMoveOrder = 0;
    float secondsLeft = 0;
    std::optional<int> gameId;
    DraftStatus status = DraftStatus::InProgress;
    std::optional<int> WinnerId;
    int MissedTurns = 0;
};

// A pick under its number.
struct DraftMoveSend : zub::Bindable {
    const zub::MemberTable& GetMembers() const override;

    // Both in decimal.
    std::string draftId, moveOrder;
    GloamDraftMoveData moveData;
};

// The answer to a pick.
struct DraftSendReturn : zub::Bindable {
    const zub::MemberTable& GetMembers() const override;

    // "OK", or the pick does not count.
    std::string result;
    float secondsLeft = 0;
    DraftStatus draftStatus = DraftStatus::InProgress;
    std::optional<int> winnerId;
    std::optional<int> gameId;
};

} // namespace quelt

#pragma once

#include "client/OnlineGameType.h"
#include "foundation/Members.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

// What goes on for a player online, as the game server lists it.
namespace quelt {

class JsonActivityItem : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string ItemType;
    // A name of GameTiming.
    std::string Timing;
    // The player has to act.
    bool ActionNeeded = false;

    virtual bool IsEnded() const { return false; }
    virtual bool IsRealtime() const;
};

class JsonActivityGameItem : public JsonActivityItem {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int GameId = 0;
    bool IsArena = false;
    std::string Status;
    OnlineGameType GameType = OnlineGameType::none;
    // Means something once the game has ended.
    bool Won = false;
    std::string OpponentName;
    // Seconds of whoever is to move.
    float TimeoutLeft = 0;

    bool IsEnded() const override;
};

class JsonActivityDraftItem : public JsonActivityItem {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int DraftId = 0;
    // The game with the drafted decks, once there is one.
    std::optional<int> GameId;
    bool IsArena = false;
    std::string OpponentName;
    bool Won = false;
};

// A place in the queue.
class JsonActivityQueueItem : public JsonActivityItem {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int QueueId = 0;
    OnlineGameType GameType = OnlineGameType::none;
};

class JsonActivityChallengeItem : public JsonActivityItem {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int ChallengeId = 0;
    std::string ChallengerName;
    std::string Status;
    std::string OpponentName;
    OnlineGameType GameType = OnlineGameType::none;

    bool IsEnded() const override;
};

struct JsonActivityResponse {
    // An arena run waits that costs nothing.
    bool IsFreeArena = false;
    int ChestsNumber = 0;
    std::vector<std::shared_ptr<const JsonActivityItem>> gamesList;

    // Kinds of items that this client does not know are left out. Throws when the text cannot be read.
    static JsonActivityResponse Parse(const std::string& reply);
};

} // namespace quelt

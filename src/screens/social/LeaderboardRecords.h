/*
 * The two replies about leaderboards as plain data. JsonLeaderboardRoot lists the boards, and the
 * Url of each leads to its rows, which come page by page as JsonLeaderboardsAtUrlRoot. A row holds
 * its player and stats by value, so those classes must be defined before it.
 */
#pragma once

#include "foundation/Members.h"

#include <string>
#include <vector>

namespace quelt {

class JsonLeaderboard : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string Title;
    // Where its rows are, on the game server.
    std::string Url;
};

class JsonLeaderboardRoot : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<JsonLeaderboard> Leaderboards;
};

class JsonLeaderboardPlayerInformation : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Decides which row is the player's own; names are not compared for that.
    std::string Id;
    std::string Name;
};

class JsonLeaderboardStatsInformation : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int Level = 0;
    // Text, not a number: it goes unchanged between "Wins:" and the slash.
    std::string LevelPart;
    int BestStreak = 0;
    int Won = 0;
};

class JsonLeaderboardPlayer : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    JsonLeaderboardPlayerInformation Player;
    // Text as well, without a dot: "1" is compared with a medal's place just as it stands.
    std::string Rank;
    JsonLeaderboardStatsInformation Stats;
};

// A page of a board.
class JsonLeaderboardsAtUrlRoot : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The page buttons follow these two flags alone, as no total count of rows comes along.
    bool HasNext = false;
    bool HasPrev = false;
    // Seconds since the ranks were counted.
    int UpdateAgo = 0;
    std::vector<JsonLeaderboardPlayer> Rows;
};

} // namespace quelt

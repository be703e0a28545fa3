#pragma once

#include "foundation/Members.h"

#include <optional>
#include <string>

namespace quelt {

// How far a player is on his way to the next level.
class LevelPoints : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int Level = 0;
    int LevelPart = 0;
    int LevelTotal = 0;
    bool CanLosePoints = false;
};

class PlayerStats : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int totalGames = 0;
    int wins = 0;
    // Missing before the first game.
    std::optional<LevelPoints> Level;

    // From 0 to 1; 0 without games.
    double WinsPercent() const { return totalGames == 0 ? 0 : double(wins) / totalGames; }
};

// What a player has won, in games that people play at once and in those that take days.
class PlayerProfile : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::optional<std::string> Avatar;
    PlayerStats AsyncStats;
    PlayerStats RealtimeStats;
};

} // namespace quelt

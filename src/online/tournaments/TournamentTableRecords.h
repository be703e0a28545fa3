#pragma once

#include "online/tournaments/TournamentSelectionRecords.h"

#include <optional>

// What the game server tells of one tournament. Missing texts are empty, missing numbers 0.
namespace quelt::Screens::TournamentTable {

namespace Net {

// A row of the standings.
struct JsonTournamentsTable_PlayerData : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int ID = 0;
    std::string Name;
    int Points = 0;
    int GamesWonAsFirstPlayer = 0;
    int SecondsLeftForGame = 0;
    int ByesNumber = 0;
    int InitialRank = 0;
    int OpponentPoints = 0;
};

// Two players of a round, or one who has it free.
struct JsonTournamentsTable_GameInfo : zub::Bindable {
    static constexpr const char* InProgress = "In progress";
    static constexpr const char* Bye = "Bye";

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string Player1, Player2;
    // One of the above, or anything else once the game has ended.
    std::string Status;
    // 1 or 2; -1 while that is open.
    int Winner = 0;
    // Online games and drafts; -1 without one.
    int GameId = 0;
    int DraftId = 0;
};

struct JsonTournamentsTable_RoundInfo : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string RoundType;
    bool IsEnded = false;
    std::vector<JsonTournamentsTable_GameInfo> Games;
};

struct JsonTournamentsTable_Root : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int ID = 0;
    std::string Name, Format;
    // As the player reads it.
    std::string Fee;
    TournamentSelection::Net::TournamentState State{};
    // UTC.
    zub::DateTime StartDate;
    // The best one first.
    std::vector<JsonTournamentsTable_PlayerData> PlayersData;
    std::vector<JsonTournamentsTable_RoundInfo> RoundsData;
    std::optional<std::string> WinnerUsername, WinnerAvatar;
    // To this player alone.
    std::string UserMessage;
    std::optional<std::string> Info;
};

} // namespace Net

// What the signed-in player can do there.
namespace TournamentTableRootExtensions {
using Root = Net::JsonTournamentsTable_Root;
bool IsPlayerInRankingList(const Root& table);
bool IsRegistrationAllowed(const Root& table);
bool IsUnRegistrationAllowed(const Root& table);
// Whether players bring a deck of their own.
bool IsConstructed(const Root& table);
} // namespace TournamentTableRootExtensions

} // namespace quelt::Screens::TournamentTable

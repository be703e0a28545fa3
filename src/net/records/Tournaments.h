#pragma once

#include "foundation/DateTime.h"
#include "foundation/Members.h"

#include <optional>
#include <string>

namespace quelt {

// What a tournament is played with, in the server's words.
struct TournamentGameType {
    static constexpr const char* Random60 = "random60";
    static constexpr const char* Draft = "gloamdraft";
    static constexpr const char* Constructed = "constructed";
};

struct TournamentState {
    static constexpr const char* NotStarted = "Not Started";
    static constexpr const char* RoundStarting = "Round Starting";
    static constexpr const char* RoundInProgress = "Round In Progress";
    static constexpr const char* Ended = "Ended";
};

class TournamentDetails : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int TournamentId = 0;
    std::optional<std::string> Name;
    std::optional<std::string> MatchFormat;
    std::optional<std::string> TournamentFormat;
    int NumberOfRounds = 0;
    zub::DateTime StartDate;
    // One of TournamentGameType.
    std::optional<std::string> GameType;
    // One of TournamentState.
    std::optional<std::string> TournamentState;
    int MinimumPlayersCount = 0;
    int MaximumPlayersCount = 0;
    int SignedUpPlayersCount = 0;
};

// A row in a list of tournaments.
class TournamentListItem : public TournamentDetails {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Of the signed-in player.
    bool IsSignedUp = false;
};

// One match of a round. Without a second player the first one has the round free.
class TournamentPairing : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int RoundNumber = 0;
    int Player1Id = 0;
    std::optional<std::string> Player1Name;
    std::optional<int> Player2Id;
    std::optional<std::string> Player2Name;
    std::optional<int> WinnerId;
    int Player1Score = 0;
    int Player2Score = 0;
};

// One player's line of the table after a round.
class TournamentStanding : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int RoundNumber = 0;
    int Rank = 0;
    std::optional<std::string> PlayerName;
    int TotalWins = 0;
    int TotalScore = 0;
    // Shares of games and matches won, by him and by those he played against.
    double OwnGameWinPct = 0;
    double OppMatchWinPct = 0;
    double OppGameWinPct = 0;
};

} // namespace quelt

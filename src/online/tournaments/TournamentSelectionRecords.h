#pragma once

#include "foundation/DateTime.h"
#include "foundation/Members.h"

#include <string>
#include <vector>

// What the game server tells of its tournaments. Missing texts are empty, missing numbers 0.
namespace quelt::Screens::TournamentSelection {

namespace Net {

// In the order in which a tournament goes through them: TournamentUtils tells what they have in common.
enum class TournamentState : int {
    Scheduled,
    RegistrationOpened,
    NotificationsSent,
    RoundPrepared,
    RoundNotificationsSent,
    RoundInProgress,
    CreatingGames,
    RoundEnded,
    Finished,
    Archived
};
zub::EnumNames NamesOf(TournamentState);

// The kinds of tournaments, and where to find them.
struct JsonTournamentsSelection_Root : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The table of tournament 7 is at this address with "t7.json" behind it.
    std::string BaseUrl;
    // JSON: the address of a list for each kind, in the order in which players see them.
    std::string Pages;
};

// One in such a list.
struct TournamentJson : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int ID = 0;
    std::string Name, Format;
    TournamentState State = TournamentState::Scheduled;
    // UTC.
    zub::DateTime StartDate;
    // Of the rules that it is played by.
    int CoreVersion = 0;
};

} // namespace Net

// Those of a list, in its order.
namespace TournamentJsonExtensions {
using Tournaments = std::vector<Net::TournamentJson>;
Tournaments NotStartedTournaments(const Tournaments& list);
Tournaments RunningTournaments(const Tournaments& list);
Tournaments EndedTournaments(const Tournaments& list);
} // namespace TournamentJsonExtensions

} // namespace quelt::Screens::TournamentSelection

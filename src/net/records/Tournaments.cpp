/*
 * Describes the tournament records, field by field, to the code that binds them by name. Each
 * record has an array of its own fields and a static table over it, which GetMembers hands out;
 * the list row also points to the table of its base. The quoted texts are the bound names, so
 * renaming a C++ member leaves them as they are, while changing a text does not.
 */
#include "net/records/Tournaments.h"

#include "foundation/RecordValues.h"

namespace quelt {

namespace {

// GameType and TournamentState are bound as plain texts, so this table does not hold them to the
// constants declared for them.
const zub::Member detailsMembers[] = {
    zub::Field<&TournamentDetails::TournamentId>("TournamentId"),
    zub::Field<&TournamentDetails::Name>("Name"),
    zub::Field<&TournamentDetails::MatchFormat>("MatchFormat"),
    zub::Field<&TournamentDetails::TournamentFormat>("TournamentFormat"),
    zub::Field<&TournamentDetails::NumberOfRounds>("NumberOfRounds"),
    zub::Field<&TournamentDetails::StartDate>("StartDate"),
    zub::Field<&TournamentDetails::GameType>("GameType"),
    zub::Field<&TournamentDetails::TournamentState>("TournamentState"),
    zub::Field<&TournamentDetails::MinimumPlayersCount>("MinimumPlayersCount"),
    zub::Field<&TournamentDetails::MaximumPlayersCount>("MaximumPlayersCount"),
    zub::Field<&TournamentDetails::SignedUpPlayersCount>("SignedUpPlayersCount")};

// Only what the row adds. The fields of TournamentDetails come through the base table, and listing
// them here would bind them twice.
const zub::Member rowMembers[] = {zub::Field<&TournamentListItem::IsSignedUp>("IsSignedUp")};

// Player2Id, Player2Name and WinnerId are optional, so a free round or a match without a winner
// differs from an id of 0.
const zub::Member pairingMembers[] = {zub::Field<&TournamentPairing::RoundNumber>("RoundNumber"),
                                      zub::Field<&TournamentPairing::Player1Id>("Player1Id"),
                                      zub::Field<&TournamentPairing::Player1Name>("Player1Name"),
                                      zub::Field<&TournamentPairing::Player2Id>("Player2Id"),
                                      zub::Field<&TournamentPairing::Player2Name>("Player2Name"),
                                      zub::Field<&TournamentPairing::WinnerId>("WinnerId"),
                                      zub::Field<&TournamentPairing::Player1Score>("Player1Score"),
                                      zub::Field<&TournamentPairing::Player2Score>("Player2Score")};

const zub::Member standingMembers[] = {zub::Field<&TournamentStanding::RoundNumber>("RoundNumber"),
                                       zub::Field<&TournamentStanding::Rank>("Rank"),
                                       zub::Field<&TournamentStanding::PlayerName>("PlayerName"),
                                       zub::Field<&TournamentStanding::TotalWins>("TotalWins"),
                                       zub::Field<&TournamentStanding::TotalScore>("TotalScore"),
                                       zub::Field<&TournamentStanding::OwnGameWinPct>("OwnGameWinPct"),
                                       zub::Field<&TournamentStanding::OppMatchWinPct>("OppMatchWinPct"),
                                       zub::Field<&TournamentStanding::OppGameWinPct>("OppGameWinPct")};

} // namespace

const zub::MemberTable TournamentDetails::Members{"TournamentDetails", nullptr, detailsMembers};
// A field added to detailsMembers reaches the list rows through this link, without a change here.
const zub::MemberTable TournamentListItem::Members{"TournamentListItem", &TournamentDetails::Members,
                                                   rowMembers};
const zub::MemberTable TournamentPairing::Members{"TournamentPairing", nullptr, pairingMembers};
const zub::MemberTable TournamentStanding::Members{"TournamentStanding", nullptr, standingMembers};

} // namespace quelt

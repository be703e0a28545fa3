/*
 * Ties the server's JSON keys to the fields of the tournament records and works out what the
 * signed-in player may do. Each record's key list goes into its MemberTable, which GetMembers()
 * hands to the code that fills the record. The questions below it keep no state: they compare the
 * login's user name with the standings and look at the table's state and format.
 */
#include "online/tournaments/TournamentTableRecords.h"

#include "client/LoginInfo.h"
#include "foundation/RecordValues.h"
#include "foundation/Text.h"

#include <algorithm>

namespace quelt::Screens::TournamentTable {

namespace Net {

using zub::Field;
using Player = JsonTournamentsTable_PlayerData;
using Game = JsonTournamentsTable_GameInfo;
using Round = JsonTournamentsTable_RoundInfo;
using Root = JsonTournamentsTable_Root;

namespace {

// The quoted keys are the agreement with the server. A field can be renamed freely, but a changed
// key no longer finds its value.
const zub::Member playerMembers[] = {
    Field<&Player::ID>("id"),
    Field<&Player::Name>("name"),
    Field<&Player::Points>("points"),
    Field<&Player::GamesWonAsFirstPlayer>("gamesWonAsFirstPlayer"),
    Field<&Player::SecondsLeftForGame>("secondsLeftForGame"),
    Field<&Player::ByesNumber>("byesNumber"),
    Field<&Player::InitialRank>("initialRank"),
    Field<&Player::OpponentPoints>("opponentPoints"),
};
const zub::Member gameMembers[] = {Field<&Game::Player1>("player1"), Field<&Game::Player2>("player2"),
                                   Field<&Game::Status>("status"),   Field<&Game::Winner>("winner"),
                                   Field<&Game::GameId>("gameId"),   Field<&Game::DraftId>("draftId")};
const zub::Member roundMembers[] = {Field<&Round::RoundType>("roundType"), Field<&Round::IsEnded>("ended"),
                                    Field<&Round::Games>("games")};
// Some keys differ from their fields: "rankings" fills PlayersData and "rounds" fills RoundsData.
// The key "winner" is a user name here, but a number within a game.
const zub::Member rootMembers[] = {
    Field<&Root::ID>("id"),
    Field<&Root::Name>("name"),
    Field<&Root::Format>("format"),
    Field<&Root::Fee>("fee"),
    Field<&Root::State>("state"),
    Field<&Root::StartDate>("startDate"),
    Field<&Root::PlayersData>("rankings"),
    Field<&Root::RoundsData>("rounds"),
    Field<&Root::WinnerUsername>("winner"),
    Field<&Root::WinnerAvatar>("winnerAvatar"),
    Field<&Root::UserMessage>("userMessage"),
    Field<&Root::Info>("info"),
};

} // namespace

const zub::MemberTable Player::Members{"JsonTournamentsTable_PlayerData", nullptr, playerMembers};
const zub::MemberTable Game::Members{"JsonTournamentsTable_GameInfo", nullptr, gameMembers};
const zub::MemberTable Round::Members{"JsonTournamentsTable_RoundInfo", nullptr, roundMembers};
const zub::MemberTable Root::Members{"JsonTournamentsTable_Root", nullptr, rootMembers};

} // namespace Net

namespace TournamentTableRootExtensions {

// Players are matched by name, not by ID, and upper and lower case count: "Anna" does not find
// "anna". Empty standings give false.
bool IsPlayerInRankingList(const Root& table) {
    const std::string player = LoginInfo::Instance()->Username();
    return std::ranges::count(table.PlayersData, player, &Net::JsonTournamentsTable_PlayerData::Name) > 0;
}

// While registration is open, exactly one of this and IsUnRegistrationAllowed is true, depending
// on the standings. In every other state both are false.
bool IsRegistrationAllowed(const Root& table) {
    using enum TournamentSelection::Net::TournamentState;
    return table.State == RegistrationOpened && !IsPlayerInRankingList(table);
}

bool IsUnRegistrationAllowed(const Root& table) {
    using enum TournamentSelection::Net::TournamentState;
    return table.State == RegistrationOpened && IsPlayerInRankingList(table);
}

// Case does not matter here, so "Constructed" passes as well; any other format gives false.
bool IsConstructed(const Root& table) {
    return zub::EqualsIgnoreCase(table.Format, "constructed");
}

} // namespace TournamentTableRootExtensions

} // namespace quelt::Screens::TournamentTable

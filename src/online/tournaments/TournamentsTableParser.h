#pragma once

#include "online/tournaments/ITournamentTableView.h"
#include "online/tournaments/TournamentTableRecords.h"

namespace quelt {

// Turns a tournament's document into what its screen shows.
namespace TournamentsTableParser {

using Root = Screens::TournamentTable::Net::JsonTournamentsTable_Root;
using Round = Screens::TournamentTable::Net::JsonTournamentsTable_RoundInfo;
using Game = Screens::TournamentTable::Net::JsonTournamentsTable_GameInfo;

constexpr const char* DefaultAvatar = "MurderousNecromancer";

// The action gets the id of the player whose deck is wanted.
std::vector<TournamentTableEntryVM> ParseTableEntries(const Root& document,
                                                      const std::function<void(int)>& copyDeckAction);
// `idx` counts from 0.
TournamentTableEntryColor GetEntryColor(bool isWinner, int idx);
// A page for each round with games, and one for the winner. It begins with the last one.
RoundsPopupData ParseRoundPopupData(const Root& document);
std::vector<std::shared_ptr<const RoundInfoPopupPage>> ParseRoundInfoPages(const std::vector<Round>& rounds);
std::shared_ptr<const RoundInfoPopupPage> ParseWinnerPage(const Root& document);
std::vector<TournamentGameVM> ParseGames(const std::vector<Game>& games);

} // namespace TournamentsTableParser

} // namespace quelt

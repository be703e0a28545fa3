#pragma once

#include "online/tournaments/TournamentSelectionRecords.h"

namespace quelt::TournamentUtils {

using TournamentState = Screens::TournamentSelection::Net::TournamentState;

bool IsTournamentNotStarted(TournamentState state);
bool IsTournamentRunning(TournamentState state);
bool IsTournamentEnded(TournamentState state);

// How long it is until then: "Starts in 2 days 1 hours". "Running" when that moment has passed.
std::string StatusTextWhenTournamentNotStarted(zub::DateTime startUtc);

} // namespace quelt::TournamentUtils

/*
 * Sorts tournament states into not started, running and ended by their order in the enumeration,
 * and words the time left until a start.
 */
#include "online/tournaments/TournamentUtils.h"

#include "foundation/Clock.h"
#include "foundation/Format.h"

namespace quelt::TournamentUtils {

bool IsTournamentNotStarted(TournamentState state) {
    // Relies on the enumerators being declared in the order of play.
    return state < TournamentState::RoundPrepared;
}

bool IsTournamentRunning(TournamentState state) {
    return !IsTournamentNotStarted(state) && !IsTournamentEnded(state);
}

bool IsTournamentEnded(TournamentState state) {
    return state > TournamentState::RoundEnded;
}

std::string StatusTextWhenTournamentNotStarted(zub::DateTime startUtc) {
    const std::int64_t ticks = startUtc.Ticks - zub::Clock::Current().UtcNow().Ticks;
    const std::int64_t seconds = ticks / zub::DateTime::TicksPerSecond;
    // Each unit holds the whole span: 93784 seconds give 1563 minutes, 26 hours and 1 day, and 26
    // % 24 leaves "1 days 2 hours".
    const std::int64_t minutes = seconds / 60, hours = minutes / 60, days = hours / 24;
    if (days > 0) return zub::Format("Starts in {0} days {1} hours", days, hours % 24);
    if (hours > 0) return zub::Format("Starts in {0} hours {1} minutes", hours, minutes % 60);
    if (seconds > 0) return zub::Format("Starts in {0} minutes {1} seconds", minutes, seconds % 60);
    return "Running";
}

} // namespace quelt::TournamentUtils

/*
 * Ties the JSON keys of the server's answers to the fields of the records, and picks tournaments
 * out of a list by their state. The member tables and the names of the states serve the reading of
 * an answer; the three list functions then work on the finished records. Which states belong
 * together is decided by the predicates of TournamentUtils.
 */
#include "online/tournaments/TournamentSelectionRecords.h"

#include "foundation/RecordValues.h"
#include "online/tournaments/TournamentUtils.h"

#include <algorithm>
#include <iterator>

namespace quelt::Screens::TournamentSelection {

namespace Net {

using zub::Field;

namespace {

// Statics of one file are set up from top to bottom, so these arrays have to stand above the
// tables that take them.
const zub::Member rootMembers[] = {Field<&JsonTournamentsSelection_Root::BaseUrl>("baseUrl"),
                                   Field<&JsonTournamentsSelection_Root::Pages>("pages")};
// The keys must match the server's spelling. CoreVersion has a capital where the other keys start
// small.
const zub::Member tournamentMembers[] = {
    Field<&TournamentJson::ID>("id"),
    Field<&TournamentJson::Name>("name"),
    Field<&TournamentJson::Format>("format"),
    Field<&TournamentJson::State>("state"),
    Field<&TournamentJson::StartDate>("startDate"),
    Field<&TournamentJson::CoreVersion>("CoreVersion"),
};

} // namespace

const zub::MemberTable JsonTournamentsSelection_Root::Members{"JsonTournamentsSelection_Root", nullptr,
                                                              rootMembers};
const zub::MemberTable TournamentJson::Members{"TournamentJson", nullptr, tournamentMembers};

zub::EnumNames NamesOf(TournamentState) {
    using enum TournamentState;
    // Static, so that the names are still there after the return. A new state needs its line here
    // too, or it has no name to be read by.
    static constexpr zub::EnumName names[] = {
        {"Scheduled", int(Scheduled)},
        {"RegistrationOpened", int(RegistrationOpened)},
        {"NotificationsSent", int(NotificationsSent)},
        {"RoundPrepared", int(RoundPrepared)},
        {"RoundNotificationsSent", int(RoundNotificationsSent)},
        {"RoundInProgress", int(RoundInProgress)},
        {"CreatingGames", int(CreatingGames)},
        {"RoundEnded", int(RoundEnded)},
        {"Finished", int(Finished)},
        {"Archived", int(Archived)},
    };
    return names;
}

} // namespace Net

namespace TournamentJsonExtensions {

namespace {

Tournaments those(const Tournaments& list, bool (*areMeant)(Net::TournamentState)) {
    Tournaments found;
    // Tests the State of each tournament and copies those that pass, in the order of the list. An
    // empty list gives an empty one.
    std::ranges::copy_if(list, std::back_inserter(found), areMeant, &Net::TournamentJson::State);
    return found;
}

} // namespace

Tournaments NotStartedTournaments(const Tournaments& list) {
    return those(list, TournamentUtils::IsTournamentNotStarted);
}

Tournaments RunningTournaments(const Tournaments& list) {
    return those(list, TournamentUtils::IsTournamentRunning);
}

Tournaments EndedTournaments(const Tournaments& list) {
    return those(list, TournamentUtils::IsTournamentEnded);
}

} // namespace TournamentJsonExtensions

} // namespace quelt::Screens::TournamentSelection

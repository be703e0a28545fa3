/*
 * Fills one row of a leaderboard from its model: rank or medal, a highlight for the player's own
 * row, and the columns.
 */
#include "screens/social/LeaderboardsEntryView.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Label.h"
#include "platform/ui/Panel.h"
#include "screens/social/ILeaderboardsScreenView.h"

#include <algorithm>

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

const zub::Member members[] = {
    Required(Field<&LeaderboardsEntryView::ground>("ground")),
    Required(Field<&LeaderboardsEntryView::rank>("rank")),
    Required(Field<&LeaderboardsEntryView::medals>("medals")),
    Required(Field<&LeaderboardsEntryView::CollumnsTxt>("CollumnsTxt")),
};

} // namespace

const zub::MemberTable LeaderboardsEntryView::Members{"LeaderboardsEntryView", &Component::Members, members};

void LeaderboardsEntryView::Show(const LeaderboardEntryModel& entry) {
    bool hasMedal = false;
    for (std::size_t place = 0; place < medals.size(); ++place) {
        // Here isMine means that this medal belongs to the rank, not that the row is the player's.
        // Ranks are compared as text: "2" lights the second medal, and with three medals "4"
        // lights none and is shown as "4.".
        const bool isMine = entry.Rank == std::to_string(place + 1);
        medals[place]->SetActive(isMine);
        hasMedal |= isMine;
    }
    rank->SetText(hasMedal ? entry.Rank : entry.Rank + ".");
    if (hasMedal) rank->SetColor(platform::Black);
    if (entry.IsMine) ground->SetLook("row.selected");
    const std::size_t count = std::min(CollumnsTxt.size(), entry.columns.size());
    // Column 0 has rank and name in one, as "1. Ysolde"; the rank has its own label here, so the
    // bare name is used.
    for (std::size_t i = 0; i < count; ++i) CollumnsTxt[i]->SetText(i == 0 ? entry.Name : entry.columns[i]);
}

} // namespace quelt

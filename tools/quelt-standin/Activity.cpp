#include "Activity.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace standin {

namespace {

// What waits for the player comes first, what has ended last.
int rankOf(const Json& entry) {
    const bool isOver = entry.value("gamestatus", "") == "Ended" || entry.value("status", "") == "Rejected";
    return entry.at("actionneeded") ? 0 : isOver ? 2 : 1;
}

} // namespace

void RegisterActivity(Calls& calls, Matches& matches, Queue& queue, Challenges& challenges, Arena& arena,
                      Chests& chests) {
    calls.AddForPlayers("GET /Game/ListActivity2", [&](const Request&, const Account& caller) {
        std::vector<Json> items = challenges.EntriesFor(caller);
        std::ranges::move(queue.EntriesFor(caller), std::back_inserter(items));
        std::ranges::move(matches.EntriesFor(caller), std::back_inserter(items));
        std::ranges::stable_sort(items, {}, rankOf);
        return OkReply({{"items", items},
                        {"freearenarun", arena.IsFreeFor(caller)},
                        {"chestsNumber", chests.CountOf(caller)}});
    });
}

} // namespace standin

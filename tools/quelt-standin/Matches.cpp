#include "Matches.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace standin {

std::vector<Json> Matches::EntriesFor(const Account& player) {
    std::vector<Json> entries = drafts_.EntriesFor(player);
    std::ranges::move(games_.EntriesFor(player), std::back_inserter(entries));
    return entries;
}

// The one for which the player has the least time left.
Reply Matches::Next(const Request&, const Account& caller) {
    const std::optional<NextMatch> game = games_.NextFor(caller), draft = drafts_.NextFor(caller);
    if (game && (!draft || game->SecondsLeft <= draft->SecondsLeft)) return game->Answer;
    if (draft) return draft->Answer;
    return OkReply({{"gameItem", nullptr}, {"gameData", ""}, {"draftData", ""}});
}

void Matches::Register(Calls& calls) {
    calls.AddForPlayers("GET /Game/NextGame", std::bind_front(&Matches::Next, this));
}

} // namespace standin

#include "Profiles.h"

#include "foundation/Text.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace standin {

namespace {

Reply profileOf(const Request&, const Account& player) {
    const auto& [constructed, draft, random] = std::tie(player.Constructed, player.Draft, player.Random);
    return OkReply({{"profile",
                     {{"userid", player.Id},
                      {"username", player.Name},
                      {"constructedlevel", constructed.Level},
                      {"constructedstreak", constructed.Streak},
                      {"constructedprogress", constructed.Progress},
                      {"draftlevel", draft.Level},
                      {"draftstreak", draft.Streak},
                      {"draftprogress", draft.Progress},
                      {"randomlevel", random.Level},
                      {"randomstreak", random.Streak},
                      {"randomprogress", random.Progress},
                      {"gemscount", player.Gems},
                      {"goldcount", player.Gold},
                      {"goldenticketscount", player.GoldenTickets},
                      {"deckslotcount", player.DeckSlots}}},
                    {"avatar", player.Avatar},
                    {"battleboard", player.Playmat}});
}

void addFriends(Calls& calls, Accounts& accounts) {
    calls.AddForPlayers("GET /Friends", [&accounts](const Request&, const Account& caller) {
        Json friends = Json::array();
        for (const int id : caller.Friends) {
            // One who cannot be read now may come back.
            const Account* other = accounts.WithId(std::to_string(id));
            if (!other) continue;
            friends.push_back({{"username", other->Name},
                               {"avatar", other->Avatar},
                               {"id", std::to_string(id)},
                               {"wins", other->Wins},
                               {"losses", other->Losses}});
        }
        return OkReply({{"friends", friends}});
    });
    calls.AddForPlayers("POST /Friends/AddFriend", [&accounts](const Request& request, Account& caller) {
        const std::string name = request.QueryValue("friendName");
        const Account* other = accounts.Named(zub::Trim(name));
        if (!other) throw Failed("There is no player named \"" + name + "\".");
        if (other == &caller) throw Failed("You cannot add yourself as a friend.");
        if (std::ranges::find(caller.Friends, other->Id) == caller.Friends.end())
            caller.Friends.push_back(other->Id);
        return OkReply();
    });
    calls.AddForPlayers("POST /Friends/RemoveFriend", [](const Request& request, Account& caller) {
        if (!std::erase(caller.Friends, zub::ParseInt(request.QueryValue("friendId"))))
            throw Failed("This player is not on your list of friends.");
        return OkReply();
    });
}

struct Board {
    const char* List; // whose call names it
    const char* Title;
    const char* Path;
    // Gives the row of a player, and what the best ones have most of.
    std::function<Json(const Account&)> Stats;
    std::function<int(const Account&)> Score;
};

Board monthly(const char* title, const char* path, Rank Account::*rank) {
    const auto stats = [rank](const Account& player) -> Json {
        return {{"level", (player.*rank).Level}, {"levelpart", std::to_string((player.*rank).Progress)}};
    };
    const auto score = [rank](const Account& player) {
        return (player.*rank).Level * 100 + (player.*rank).Progress;
    };
    return {"LeaderboardList", title, path, stats, score};
}

Board arena(const char* title, const char* path, int Account::*score) {
    const auto stats = [](const Account& player) -> Json {
        return {{"won", player.ArenaWins}, {"beststreak", player.BestArenaStreak}};
    };
    return {"ArenaLeaderboardList", title, path, stats, std::mem_fn(score)};
}

Reply pageOf(const Board& board, const Accounts& accounts, const Request& request) {
    std::vector<const Account*> players;
    for (const Account& account : accounts.All()) players.push_back(&account);
    std::ranges::stable_sort(players, std::greater(),
                             [&](const Account* player) { return board.Score(*player); });
    const int count = static_cast<int>(players.size());
    const int from = std::clamp(zub::ParseInt(request.QueryValue("from")), 0, count);
    const int end = from + std::min(count - from, std::max(1, zub::ParseInt(request.QueryValue("pagesize"))));
    Json rows = Json::array();
    for (int i = from; i < end; ++i) {
        const Account& player = *players[static_cast<std::size_t>(i)];
        rows.push_back({{"player", {{"id", std::to_string(player.Id)}, {"name", player.Name}}},
                        {"rank", std::to_string(i + 1)},
                        {"stats", board.Stats(player)}});
    }
    return OkReply({{"firstrow", std::to_string(from)},
                    {"hasnext", end < count},
                    {"hasprev", from > 0},
                    {"updateago", 0},
                    {"rows", rows}});
}

void addLeaderboards(Calls& calls, const Accounts& accounts) {
    const Board boards[] = {
        monthly("Constructed", "/Leaderboards/Constructed", &Account::Constructed),
        monthly("Gloam Draft", "/Leaderboards/GloamDraft", &Account::Draft),
        monthly("Random 30", "/Leaderboards/Random30", &Account::Random),
        arena("Most wins", "/Leaderboards/ArenaWins", &Account::ArenaWins),
        arena("Longest streak", "/Leaderboards/ArenaStreak", &Account::BestArenaStreak),
    };
    std::map<std::string, Json> lists;
    for (const Board& board : boards) {
        lists[board.List].push_back({{"title", board.Title}, {"url", board.Path}});
        calls.AddForPlayers(std::string("GET ") + board.Path,
                            [&accounts, board](const Request& request, const Account&) {
                                return pageOf(board, accounts, request);
                            });
    }
    for (const auto& [name, list] : lists)
        calls.AddForPlayers("GET /Profiles/" + name, [list](const Request&, const Account&) {
            return OkReply({{"leaderboards", list}});
        });
}

} // namespace

void RegisterProfiles(Calls& calls, Accounts& accounts) {
    calls.AddForPlayers("GET /Profiles/UserProfile2", &profileOf);
    addFriends(calls, accounts);
    addLeaderboards(calls, accounts);
}

} // namespace standin

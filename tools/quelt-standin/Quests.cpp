#include "Quests.h"

#include "foundation/Text.h"

#include <algorithm>

namespace standin {

namespace {

struct Kind {
    const char* Description;
    // Only won games count.
    bool IsOfWins;
    int Target;
    std::vector<Loot> Rewards;
};

const std::vector<Kind>& kinds() {
    static const std::vector<Kind> all{
        {"Play games against other players", false, 3, {{Loot::Gold, "", 60}}},
        {"Win games against other players", true, 2, {{Loot::Gem, "", 3}}},
        {"Play a game against another player", false, 1, {{Loot::Foil, "time_walker", 1}}},
        {"Win a game against another player", true, 1, {{Loot::Gold, "", 40}, {Loot::Gem, "", 1}}},
        {"Play many games against other players", false, 8, {{Loot::Gold, "", 100}, {Loot::Foil, "gorm", 2}}},
    };
    return all;
}

} // namespace

Quests::Quests(Games& games, bool isForPlayers, Ledger& ledger) : isForPlayers_(isForPlayers) {
    ledger.Keep("Quests", books_);
    ledger.Keep("LastQuest", lastId_);
    for (auto& [player, book] : books_) {
        // An older server may have had more kinds.
        std::erase_if(book.Quests, [](const Quest& quest) { return quest.Kind >= kinds().size(); });
        for (const Quest& quest : book.Quests) lastId_ = std::max(lastId_, quest.Id);
    }
    games.OnEnd([this](const GameEnd& end) {
        Count(*end.Winner, true);
        Count(*end.Loser, false);
    });
}

// Players begin with new ones. Developers and tests find one that is done and one on the way, too.
Quests::Book& Quests::Of(const Account& player) {
    const auto [found, isNew] = books_.try_emplace(player.Id);
    Book& book = found->second;
    if (isNew) {
        for (int i = 0; i < 3; ++i) Add(book);
        if (isForPlayers_) return book;
        book.Quests[0].Progress = kinds()[0].Target;
        book.Quests[1] = {book.Quests[1].Id, 1, 1, true};
    }
    return book;
}

void Quests::Add(Book& book) {
    book.Quests.push_back({++lastId_, book.NextKind++ % kinds().size()});
}

void Quests::Count(const Account& player, bool hasWon) {
    for (Quest& quest : Of(player).Quests) {
        const Kind& kind = kinds()[quest.Kind];
        if (hasWon || !kind.IsOfWins) quest.Progress = std::min(quest.Progress + 1, kind.Target);
    }
}

Json Quests::RecordOf(const Quest& quest, const Account& player) {
    const Kind& kind = kinds()[quest.Kind];
    // Quests number their rewards in the same order as chests, of which they know the first three.
    Json rewards = Json::array();
    for (const Loot& thing : Chests::UsefulTo(player, kind.Rewards))
        rewards.push_back(
            {{"type", static_cast<int>(thing.What)}, {"itemid", thing.Id}, {"amount", thing.Count}});
    return {
        {"questid", quest.Id},   {"description", kind.Description}, {"type", kind.IsOfWins ? "win" : "play"},
        {"target", kind.Target}, {"progress", quest.Progress},      {"rewards", rewards}};
}

Reply Quests::List(const Request&, const Account& caller) {
    Json lists = {
        {"activequests", Json::array()}, {"newquests", Json::array()}, {"completedquests", Json::array()}};
    for (Quest& quest : Of(caller).Quests) {
        const bool isDone = quest.Progress == kinds()[quest.Kind].Target;
        lists[isDone          ? "completedquests"
              : quest.WasSeen ? "activequests"
                              : "newquests"]
            .push_back(RecordOf(quest, caller));
        quest.WasSeen = true;
    }
    return OkReply(lists);
}

Reply Quests::Complete(const Request& request, Account& caller) {
    Book& book = Of(caller);
    const auto quest =
        std::ranges::find(book.Quests, zub::ParseInt(request.QueryValue("questId")), &Quest::Id);
    if (quest == book.Quests.end()) throw Failed("You have already collected this reward.");
    const Kind& kind = kinds()[quest->Kind];
    if (quest->Progress < kind.Target) throw Failed("This quest is not done yet.");
    Chests::Keep(caller, Chests::UsefulTo(caller, kind.Rewards));
    book.Quests.erase(quest);
    Add(book);
    return OkReply();
}

void Quests::Register(Calls& calls) {
    calls.AddForPlayers("GET /Quest", std::bind_front(&Quests::List, this));
    calls.AddForPlayers("POST /Quest/CompleteQuest", std::bind_front(&Quests::Complete, this));
}

} // namespace standin

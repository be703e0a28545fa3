#include "Chests.h"

#include "foundation/Text.h"

#include <algorithm>
#include <functional>

namespace standin {

namespace {

constexpr int goldForSpareFoil = 50;

struct Kind {
    const char* Id;
    const char* Name;
    int AtFirst;
    int AtFirstForPlayers;
    std::vector<Loot> Things;
};

const std::vector<Kind>& kinds() {
    static const std::vector<Kind> all{
        {"arena",
         "Arena",
         3,
         0,
         {{Loot::Gold, "gold", 120}, {Loot::Foil, "ice_drake", 1}, {Loot::Gem, "gem", 5}}},
        {"season",
         "Season",
         1,
         0,
         {{Loot::Gold, "gold", 500},
          {Loot::Foil, "gold_dragon", 1},
          {Loot::Avatar, "Druid", 1},
          {Loot::GoldenTicket, "ticket", 1},
          {Loot::Playmat, "wild2", 1}}},
        {"daily", "Daily", 2, 0, {{Loot::Gold, "gold", 40}}},
        {"empty", "Dusty", 1, 0, {}},
        {"welcome",
         "Welcome",
         0,
         1,
         {{Loot::Gold, "gold", 100}, {Loot::Foil, "ice_drake", 1}, {Loot::Avatar, "Druid", 1}}},
    };
    return all;
}

const Kind* find(const std::string& id) {
    const auto kind = std::ranges::find(kinds(), id, &Kind::Id);
    return kind == kinds().end() ? nullptr : &*kind;
}

void addOnce(std::vector<std::string>& owned, const std::string& id) {
    if (std::ranges::find(owned, id) == owned.end()) owned.push_back(id);
}

} // namespace

Chests::Chests(bool isForPlayers, Ledger& ledger) : isForPlayers_(isForPlayers) {
    ledger.Keep("Chests", stores_);
    ledger.Keep("LastChest", lastNumber_);
    for (auto& [player, chests] : stores_) {
        // An older server may have had other kinds.
        if (!find(chests.Open)) chests.Open.clear();
        for (const auto& [number, things] : chests.Filled)
            lastNumber_ = std::max(lastNumber_, zub::ParseInt(number));
    }
}

Chests::Store& Chests::Of(const Account& player) {
    const auto [store, isNew] = stores_.try_emplace(player.Id);
    if (isNew)
        for (const Kind& kind : kinds())
            store->second.Closed[kind.Id] = isForPlayers_ ? kind.AtFirstForPlayers : kind.AtFirst;
    return store->second;
}

std::vector<Loot> Chests::UsefulTo(const Account& player, const std::vector<Loot>& things) {
    std::vector<Loot> useful;
    for (const Loot& thing : things) {
        const auto owned = player.Foils.find(thing.Id);
        const bool isOwned = thing.What == Loot::Foil && owned != player.Foils.end();
        const int spare =
            isOwned ? std::clamp(owned->second + thing.Count - Account::MostFoils, 0, thing.Count) : 0;
        if (spare < thing.Count) useful.push_back({thing.What, thing.Id, thing.Count - spare});
        if (spare) useful.push_back({Loot::Gold, "gold", goldForSpareFoil * spare, thing.Id});
    }
    return useful;
}

void Chests::Keep(Account& player, const std::vector<Loot>& things) {
    for (const Loot& thing : things) {
        if (thing.What == Loot::Gold) player.Gold += thing.Count;
        if (thing.What == Loot::Gem) player.Gems += thing.Count;
        if (thing.What == Loot::GoldenTicket) player.GoldenTickets += thing.Count;
        if (thing.What == Loot::Foil) player.Foils[thing.Id] += thing.Count;
        if (thing.What == Loot::Avatar) addOnce(player.Avatars, thing.Id);
        if (thing.What == Loot::Playmat) addOnce(player.Playmats, thing.Id);
    }
}

Json Chests::RecordOf(const std::vector<Loot>& things) {
    Json items = Json::array();
    for (const Loot& thing : things)
        items.push_back({{"itemType", static_cast<int>(thing.What)},
                         {"itemId", thing.Id},
                         {"qty", thing.Count},
                         {"duplicateCard", thing.Duplicate.empty() ? Json() : Json(thing.Duplicate)}});
    return items;
}

std::string Chests::Fill(const Account& player, std::vector<Loot> things) {
    const std::string number = std::to_string(++lastNumber_);
    Of(player).Filled[number] = std::move(things);
    return number;
}

Json Chests::FilledRecord(const Account& player, const std::string& number) {
    return {{"chestId", number}, {"items", RecordOf(Of(player).Filled.at(number))}};
}

int Chests::CountOf(const Account& player) {
    const Store& mine = Of(player);
    int count = !mine.Open.empty();
    for (const auto& [kind, closed] : mine.Closed) count += closed;
    return count;
}

Json Chests::OpenedRecord(const Store& chests) {
    return {{"chestId", std::to_string(chests.Number)}, {"items", RecordOf(find(chests.Open)->Things)}};
}

Reply Chests::List(const Request&, Account& caller) {
    Store& mine = Of(caller);
    Json chests = Json::array();
    for (const Kind& kind : kinds())
        if (const int count = mine.Closed[kind.Id]; count > 0)
            chests.push_back(
                {{"Id", kind.Id}, {"Description", kind.Name}, {"ChestsCount", count}, {"ChestsRarity", 0}});
    Json reply = {{"Chests", chests}};
    if (!mine.Open.empty()) reply["Transit"] = OpenedRecord(mine);
    return JsonReply(reply);
}

Reply Chests::Open(const Request& request, Account& caller) {
    Store& mine = Of(caller);
    if (!mine.Open.empty()) return JsonReply(OpenedRecord(mine));
    const Kind* kind = find(request.QueryValue("chestId"));
    if (!kind || mine.Closed[kind->Id] == 0) throw Failed("You don't have a chest of this kind.");
    --mine.Closed[kind->Id];
    mine.Open = kind->Id;
    mine.Number = ++lastNumber_;
    return JsonReply(OpenedRecord(mine));
}

Reply Chests::Redeem(const Request& request, Account& caller) {
    Store& mine = Of(caller);
    const std::string number = request.QueryValue("chestId");
    if (const auto filled = mine.Filled.extract(number)) {
        Keep(caller, filled.mapped());
        return JsonReply({{"Id", number}});
    }
    if (mine.Open.empty() || number != std::to_string(mine.Number)) throw Failed("This chest is empty.");
    Keep(caller, find(mine.Open)->Things);
    mine.Open.clear();
    return JsonReply({{"Id", number}});
}

void Chests::Register(Calls& calls) {
    calls.AddForPlayers("GET /LootChests/ListChests", std::bind_front(&Chests::List, this));
    calls.AddForPlayers("POST /LootChests/OpenChest", std::bind_front(&Chests::Open, this));
    calls.AddForPlayers("POST /LootChests/RedeemChest", std::bind_front(&Chests::Redeem, this));
}

} // namespace standin

#pragma once

#include "Accounts.h"

#include <nlohmann/json.hpp>

namespace standin {

// What lies in a chest, and where it goes when it is redeemed. Kinds as clients number them.
struct Loot {
    enum Kind { Gold, Gem, Foil, Playmat, Avatar, GoldenTicket };
    Kind What;
    std::string Id;
    int Count;
    // A foil that the player has often enough, in whose place this comes.
    std::string Duplicate = {};

    static void LastingMembers(auto& loot, auto member) {
        member("What", loot.What);
        member("Id", loot.Id);
        member("Count", loot.Count);
        member("Duplicate", loot.Duplicate);
    }
};

// The loot chests of all players.
class Chests {
public:
    // Players begin with one, developers and tests with some of each other kind.
    Chests(bool isForPlayers, Ledger& ledger);
    void Register(Calls& calls);
    void Give(const Account& player, const std::string& kind, int count) { Of(player).Closed[kind] += count; }

    // One that somebody else shows to the player. He redeems it like the others; gives its number.
    std::string Fill(const Account& player, std::vector<Loot> things);
    bool IsFull(const Account& player, const std::string& number) {
        return Of(player).Filled.contains(number);
    }
    // {"chestId", "items"}
    Json FilledRecord(const Account& player, const std::string& number);

    // Whose things he has not taken yet.
    int CountOf(const Account& player);

    // The same, with gold for foils that he could not use any more.
    static std::vector<Loot> UsefulTo(const Account& player, const std::vector<Loot>& things);
    static void Keep(Account& player, const std::vector<Loot>& things);
    static Json RecordOf(const std::vector<Loot>& things);

private:
    struct Store {
        std::map<std::string, int> Closed;
        // The kind of the chest that is open, and its number.
        std::string Open;
        int Number = 0;
        std::map<std::string, std::vector<Loot>> Filled;

        static void LastingMembers(auto& store, auto member) {
            member("Closed", store.Closed);
            member("Open", store.Open);
            member("Number", store.Number);
            member("Filled", store.Filled);
        }
    };

    Store& Of(const Account& player);
    static Json OpenedRecord(const Store& chests);

    Reply List(const Request& request, Account& caller);
    Reply Open(const Request& request, Account& caller);
    Reply Redeem(const Request& request, Account& caller);

    bool isForPlayers_;
    std::map<int, Store> stores_;
    int lastNumber_ = 0;
};

} // namespace standin

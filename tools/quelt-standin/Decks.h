#pragma once

#include "Calls.h"
#include "Ledger.h"
#include "ReadyDecks.h"

#include <vector>

namespace standin {

struct DeckSlot {
    int Number = 0;
    std::string Name;
    std::vector<DeckCard> Cards = {};
    std::string Type = "Constructed";

    static void LastingMembers(auto& deck, auto member) {
        member("Number", deck.Number);
        member("Name", deck.Name);
        member("Cards", deck.Cards);
        member("Type", deck.Type);
    }
};

// The cards in a form, where each comes as three fields in a row.
std::vector<DeckCard> CardsIn(const Request& form);

// The players' decks.
class Decks {
public:
    // Players begin with two ready-made ones.
    Decks(bool isForPlayers, Ledger& ledger);
    void Register(Calls& calls);

    std::vector<DeckSlot>& Of(const std::string& player);

private:
    void Save(const Account& player, DeckSlot deck);

    bool isForPlayers_;
    std::map<std::string, std::vector<DeckSlot>> slots_;
};

} // namespace standin

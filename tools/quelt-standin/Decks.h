#pragma once

#include "Calls.h"
#include "ReadyDecks.h"

#include <filesystem>
#include <vector>

namespace standin {

struct DeckSlot {
    int Number = 0;
    std::string Name;
    std::vector<DeckCard> Cards = {};
    std::string Type = "Constructed";
};

// The cards in a form, where each comes as three fields in a row.
std::vector<DeckCard> CardsIn(const Request& form);

// The players' decks.
class Decks {
public:
    // Decks outlast the server in this file, if there is one.
    explicit Decks(std::filesystem::path file);
    void Register(Calls& calls);

    const std::vector<DeckSlot>& Of(const std::string& player) { return slots_[player]; }

private:
    void Save(const Account& player, DeckSlot deck);
    void ReadFile();
    void WriteFile() const;

    std::filesystem::path file_;
    std::map<std::string, std::vector<DeckSlot>> slots_;
};

} // namespace standin

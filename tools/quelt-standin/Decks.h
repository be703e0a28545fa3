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

// The players' decks and foils.
class Decks {
public:
    static constexpr std::size_t SlotsOfPlayer = 8;

    // Decks outlast the server in this file, if there is one.
    explicit Decks(std::filesystem::path file);
    void Register(Calls& calls);

    const std::vector<DeckSlot>& Of(const std::string& player) { return slots_[player]; }

private:
    void Save(const std::string& player, DeckSlot deck);
    void ReadFile();
    void WriteFile() const;

    std::filesystem::path file_;
    std::map<std::string, std::vector<DeckSlot>> slots_;
};

} // namespace standin

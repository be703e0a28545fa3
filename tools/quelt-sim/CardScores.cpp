#include "CardScores.h"

#include <fmt/core.h>

void CardScores::Add(const std::shared_ptr<const QueltServerCore::DeckOptions>& deck, bool hasWon) {
    if (!deck) return;
    for (const QueltServerCore::DeckItem& item : deck->Source().Items) {
        Record& card = cards_[item.Name];
        ++card.Games;
        card.Wins += hasWon;
    }
}

std::string CardScores::ToFile() const {
    std::string rows;
    for (const auto& [card, record] : cards_)
        rows +=
            fmt::format("{}\n  {{\"card\": \"{}\", \"score\": {}, \"mods\": []}}", rows.empty() ? "" : ",",
                        card, (2000 * record.Wins + record.Games) / (2 * record.Games));
    return "{\n \"categories\": {},\n \"cards\": [" + rows + "\n ]\n}\n";
}

#pragma once

#include <string>
#include <vector>

namespace standin {

struct DeckCard {
    std::string Id;
    std::string Variant;
    int Count = 0;

    static void LastingMembers(auto& card, auto member) {
        member("Id", card.Id);
        member("Variant", card.Variant);
        member("Count", card.Count);
    }
};

struct ReadyDeck {
    std::string Name;
    std::vector<DeckCard> Cards;
};

// The decks that come with the game.
const std::vector<ReadyDeck>& ReadyDecks();

// {"Items": [{"Name", "Variant", "Count"}]}
std::string DeckText(const std::vector<DeckCard>& cards);

} // namespace standin

#pragma once

#include "cards/Deck.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace QueltServerCore {
class IXmlLoader;
}

// A deck that takes part, by the name under which its results are listed.
struct SimDeck {
    std::string Name;
    std::shared_ptr<const QueltServerCore::DeckOptions>
        Cards; // null: 30 random cards, new ones for each game
};

// The decks that the game offers for the computer, and random cards.
std::vector<SimDeck> BuiltInDecks(QueltServerCore::IXmlLoader& loader);
// One of them by its name, with or without "AI: " and in any letter case, or a file with a deck: JSON or the
// text in which players share decks.
SimDeck FindDeck(const std::vector<SimDeck>& decks, const std::string& nameOrFile);

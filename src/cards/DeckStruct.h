#pragma once

#include "cards/Deck.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace QueltServerCore {

// The line of text in which players hand decks to each other. It tells no variants: a card that a deck holds
// as regular and as foil copies stands there twice.
struct DeckShareText {
    static std::string Write(const std::vector<DeckItem>& items);
    // All as regular copies, in their order. An empty text gives none. Throws for anything else that is no
    // deck, also when there are more cards than a game can shuffle or less than none. With a limit each item
    // is brought below it first.
    static std::vector<DeckItem> Read(std::string_view text, std::optional<int> mostCopies = std::nullopt);
    // The same with one item for each card.
    static std::vector<DeckItem> ReadJoined(std::string_view text);
};

class IXmlLoader;

} // namespace QueltServerCore

namespace QueltCampaignCore {

// A deck as a plain list of card ids, one for each copy. Its operations return new decks.
struct DeckStruct {
    DeckStruct() = default;
    explicit DeckStruct(std::vector<std::string> cards) : Cards(std::move(cards)) {}
    // Throws what DeckShareText::Read throws.
    static DeckStruct FromBase64(std::string_view text);

    std::vector<std::string> Cards;
    std::string Name; // empty when it has none

    DeckStruct Named(std::string name) const;
    DeckStruct AddRange(const std::vector<std::string>& cards) const;
    // A seed always gives the same order.
    DeckStruct Shuffle(int seed) const;
    // The first ones after a shuffle, without a name.
    DeckStruct Choose(int count, int seed) const;
    // The cards so many times over, at least once.
    DeckStruct Multiply(int multiplier) const;
    // For a game, in this order, with the cards of `hand` as the opening hand.
    QueltServerCore::DeckOptions GetDeck(const DeckStruct& hand = {}) const;
};

// The ready-made decks of the computer player, in the order in which they are offered.
std::vector<DeckStruct> ComputerDecks(QueltServerCore::IXmlLoader& loader);

} // namespace QueltCampaignCore

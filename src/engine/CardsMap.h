#pragma once

#include "engine/GameCard.h"
#include "foundation/Shared.h"

#include <span>

namespace QueltServerCore {

// The cards of one state in one order. A zone's cards are those of the whole in the same order; a deck runs
// from its bottom to its top. Cards are looked up by id far more often than they move.
class CardsMap {
public:
    // At the end: the top of a deck. Throws an ArgumentError for an id that is there already.
    void Add(const GameCard& card);
    // At the front: the bottom of a deck.
    void Prepend(const GameCard& card);
    // Throws a KeyNotFoundError when there is no such card.
    void Remove(int cardId);
    // Puts the changed card in the place of the one with its id. The zone must stay the same.
    void Replace(const GameCard& card);

    // Null when there is none. The pointer is good until the map changes.
    const GameCard* Find(int cardId) const;
    // All cards in order, without copying; good until the map changes.
    const std::vector<GameCard>& AllCards() const { return data_->Cards; }
    CardList GetLocation(CardLocation location) const;
    // The part of all cards in which those of the zone are. Most cards lie in decks and need not be looked at
    // when it is about another zone.
    std::span<const GameCard> AllCards(CardLocation location) const {
        return std::span(data_->Cards).subspan(location == CardLocation::Deck ? 0 : data_->InDecks);
    }

private:
    struct Data {
        std::vector<GameCard> Cards;
        std::vector<int> Index;  // by card id: the place in Cards, -1 for none
        std::size_t InDecks = 0; // how many cards at the front all lie in decks
    };
    zub::Shared<Data> data_;

    static void countInDecks(Data& data, std::size_t first);
};

} // namespace QueltServerCore

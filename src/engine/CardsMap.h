#pragma once

#include "engine/GameCard.h"
#include "foundation/Shared.h"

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

private:
    struct Data {
        std::vector<GameCard> Cards;
        std::vector<short> Index; // by card id: the place in Cards, -1 for none
    };
    zub::Shared<Data> data_;
};

} // namespace QueltServerCore

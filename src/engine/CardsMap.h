#pragma once

#include "engine/GameCard.h"

#include <algorithm>
#include <array>
#include <concepts>
#include <span>
#include <vector>

namespace QueltServerCore {

// The cards of one state, zone by zone. All of them have one order across zones, in which those of each zone
// stand, too: a deck runs from its bottom to its top. Cards are looked up by id far more often than they
// move.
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
    // The cards of the zone in order, without copying; good until the map changes.
    std::span<const GameCard> AllCards(CardLocation zone) const { return zones_[indexOf(zone)]; }
    // Copies of the cards of these zones that pass, in the order across zones.
    template <std::predicate<const GameCard&> Predicate>
    CardList Select(std::initializer_list<CardLocation> zones, const Predicate& predicate) const {
        CardList cards;
        for (CardLocation zone : zones)
            for (const GameCard& card : AllCards(zone))
                if (predicate(card)) cards.push_back(card);
        std::ranges::sort(cards, {}, &GameCard::Order);
        return cards;
    }
    template <std::predicate<const GameCard&> Predicate>
    CardList Select(const Predicate& predicate) const {
        using enum CardLocation;
        return Select({Null, Hand, Deck, Discard, InPlay, SpellCast, RemovedFromGame, RevealDeck}, predicate);
    }

private:
    struct Place {
        int Zone = -1; // none: there is no such card
        int Index = 0;
    };
    std::array<std::vector<GameCard>, 8> zones_;
    std::vector<Place> places_; // by card id
    int first_ = 0, last_ = 0;  // the numbers given to cards so far

    static std::size_t indexOf(CardLocation zone) { return static_cast<std::size_t>(zone) + 1; }
    void insert(const GameCard& card, bool atFront);
    void notePlaces(std::size_t zone, std::size_t first);
};

} // namespace QueltServerCore

/*
 * Stores cards in one vector per zone and finds them by id through places_, which holds the zone
 * and index for an id. Whatever shifts cards within a vector must call notePlaces afterwards, or
 * Find would return the wrong card.
 */
#include "engine/CardsMap.h"

#include "foundation/Errors.h"

#include <fmt/core.h>

namespace QueltServerCore {

void CardsMap::Add(const GameCard& card) {
    insert(card, false);
}

void CardsMap::Prepend(const GameCard& card) {
    insert(card, true);
}

// Both checks come before any change, so a refused card leaves the map as it was.
void CardsMap::insert(const GameCard& card, bool atFront) {
    if (card.Id < 0) throw zub::ArgumentError("All cards should have id.");
    if (Find(card.Id))
        throw zub::ArgumentError(fmt::format("A card with the id {} is there already", card.Id));
    const auto id = static_cast<std::size_t>(card.Id);
    if (places_.size() <= id) places_.resize(id + 1);
    const std::size_t zone = indexOf(card.Location);
    std::vector<GameCard>& cards = zones_.at(zone);
    const auto place = cards.insert(atFront ? cards.begin() : cards.end(), card);
    // The numbers grow outwards from zero: Add, Add, Prepend give 1, 2 and -1, so the prepended
    // card sorts first across zones.
    place->Order = atFront ? --first_ : ++last_;
    places_[id].Zone = static_cast<int>(zone);
    notePlaces(zone, static_cast<std::size_t>(place - cards.begin()));
}

void CardsMap::notePlaces(std::size_t zone, std::size_t first) {
    const std::vector<GameCard>& cards = zones_[zone];
    for (std::size_t i = first; i < cards.size(); ++i)
        places_[static_cast<std::size_t>(cards[i].Id)].Index = static_cast<int>(i);
}

void CardsMap::Remove(int cardId) {
    if (!Find(cardId)) throw zub::KeyNotFoundError(fmt::format("There is no card with the id {}", cardId));
    Place& place = places_[static_cast<std::size_t>(cardId)];
    const auto zone = static_cast<std::size_t>(place.Zone);
    zones_[zone].erase(zones_[zone].begin() + place.Index);
    place.Zone = -1;
    // The cards behind the gap have moved down by one. The entry of the removed card keeps its
    // index, which is where the renumbering starts.
    notePlaces(zone, static_cast<std::size_t>(place.Index));
}

void CardsMap::Replace(const GameCard& card) {
    const GameCard* old = Find(card.Id);
    if (!old) throw zub::KeyNotFoundError(fmt::format("There is no card with the id {}", card.Id));
    const Place place = places_[static_cast<std::size_t>(card.Id)];
    // Saved before the assignment, because old points to the very card that is overwritten. A
    // changed card thus keeps its rank, whatever Order the caller's copy has.
    const int order = old->Order;
    GameCard& changed = zones_[static_cast<std::size_t>(place.Zone)][static_cast<std::size_t>(place.Index)];
    changed = card;
    changed.Order = order;
}

const GameCard* CardsMap::Find(int cardId) const {
    if (cardId < 0 || static_cast<std::size_t>(cardId) >= places_.size()) return nullptr;
    const Place place = places_[static_cast<std::size_t>(cardId)];
    if (place.Zone < 0) return nullptr;
    return &zones_[static_cast<std::size_t>(place.Zone)][static_cast<std::size_t>(place.Index)];
}

} // namespace QueltServerCore

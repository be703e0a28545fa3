/*
 * Keeps each property in a list and also marks it as a bit in a set per owner, so that asking for
 * a property reads one bit. Adding and removing must keep both in step: a bit in held_ stays set
 * while at least one entry for that owner and id remains. Permanent entries lie apart from those
 * that end, with a set of their own.
 */
#include "engine/CardPropertyMap.h"

#include <algorithm>

namespace QueltServerCore {

// All timings that end share one list, so callers that want a single timing must still filter by
// Duration.
const std::vector<CardProperty>& CardPropertyMap::listOf(BuffTiming timing) const {
    return timing == BuffTiming::Permanent ? *permanent_ : temporary_;
}

void CardPropertyMap::note(PropertySets& sets, const CardProperty& property) {
    const auto owner = static_cast<std::size_t>(property.OwnerId);
    // Owner ids serve as indices and must not be negative: with 3 sets, owner 7 makes it 8.
    if (sets.size() <= owner) sets.resize(owner + 1);
    sets[owner].set(static_cast<std::size_t>(property.Id));
}

void CardPropertyMap::Add(const CardProperty& property) {
    note(held_, property);
    if (property.Duration != BuffTiming::Permanent) {
        temporary_.push_back(property);
    } else {
        permanent_.Edit().push_back(property);
        note(heldForGood_.Edit(), property);
    }
}

void CardPropertyMap::Remove(const CardProperty& property) {
    const bool isPermanent = property.Duration == BuffTiming::Permanent;
    const auto& list = listOf(property.Duration);
    const auto found = std::ranges::find(list, property);
    if (found == list.end()) return;
    const auto index = found - list.begin();
    // The place is kept as an index since Edit may give a list other than the shared one that was
    // searched, where the iterator would not fit.
    std::vector<CardProperty>& changed = isPermanent ? permanent_.Edit() : temporary_;
    changed.erase(changed.begin() + index);

    const auto id = static_cast<std::size_t>(property.Id);
    const auto isSame = [&](const CardProperty& p) {
        return p.OwnerId == property.OwnerId && p.Id == property.Id;
    };
    // Few properties are temporary and nearly all that are removed: the long list is hardly ever searched.
    if (isPermanent && std::ranges::none_of(*permanent_, isSame))
        heldForGood_.Edit()[static_cast<std::size_t>(property.OwnerId)].reset(id);
    // Comes after the update of heldForGood_, which it reads. Airborne held both for good and for
    // a time keeps its bit when one of the two goes.
    if (!has(*heldForGood_, property.OwnerId, property.Id) && std::ranges::none_of(temporary_, isSame))
        setOf(property).reset(id);
}

std::vector<CardProperty> CardPropertyMap::AllProperties(int ownerId) const {
    std::vector<CardProperty> result;
    if (AllPropertyIds(ownerId).none()) return result;
    const auto isOwners = [&](const CardProperty& p) { return p.OwnerId == ownerId; };
    // The permanent ones come first, whenever they were added.
    std::ranges::copy_if(*permanent_, std::back_inserter(result), isOwners);
    std::ranges::copy_if(temporary_, std::back_inserter(result), isOwners);
    return result;
}

std::vector<CardProperty> CardPropertyMap::AllProperties(int ownerId, PropertyId id) const {
    std::vector<CardProperty> result = AllProperties(ownerId);
    std::erase_if(result, [&](const CardProperty& p) { return p.Id != id; });
    return result;
}

std::vector<CardProperty> CardPropertyMap::AllProperties(int ownerId, BuffTiming timing) const {
    std::vector<CardProperty> result;
    if (AllPropertyIds(ownerId).none()) return result;
    std::ranges::copy_if(listOf(timing), std::back_inserter(result),
                         [&](const CardProperty& p) { return p.OwnerId == ownerId && p.Duration == timing; });
    return result;
}

std::vector<CardProperty> CardPropertyMap::AllProperties(BuffTiming timing) const {
    std::vector<CardProperty> result;
    std::ranges::copy_if(listOf(timing), std::back_inserter(result),
                         [&](const CardProperty& p) { return p.Duration == timing; });
    return result;
}

} // namespace QueltServerCore

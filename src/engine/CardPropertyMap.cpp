#include "engine/CardPropertyMap.h"

#include <algorithm>

namespace QueltServerCore {

const std::vector<CardProperty>& CardPropertyMap::listOf(BuffTiming timing) const {
    return timing == BuffTiming::Permanent ? *permanent_ : *temporary_;
}

zub::Shared<std::vector<CardProperty>>& CardPropertyMap::listOf(BuffTiming timing) {
    return timing == BuffTiming::Permanent ? permanent_ : temporary_;
}

void CardPropertyMap::note(zub::Shared<std::vector<PropertySet>>& sets, const CardProperty& property) {
    const auto owner = static_cast<std::size_t>(property.OwnerId);
    std::vector<PropertySet>& held = sets.Edit();
    if (held.size() <= owner) held.resize(owner + 32);
    held[owner].set(static_cast<std::size_t>(property.Id));
}

void CardPropertyMap::Add(const CardProperty& property) {
    listOf(property.Duration).Edit().push_back(property);
    note(held_, property);
    if (property.Duration == BuffTiming::Permanent) note(heldForGood_, property);
}

void CardPropertyMap::Remove(const CardProperty& property) {
    const auto& list = std::as_const(*this).listOf(property.Duration);
    const auto found = std::ranges::find(list, property);
    if (found == list.end()) return;
    const auto index = found - list.begin();
    auto& changed = listOf(property.Duration).Edit();
    changed.erase(changed.begin() + index);
    updateHeld(property);
}

void CardPropertyMap::updateHeld(const CardProperty& removed) {
    const auto same = [&](const CardProperty& p) {
        return p.OwnerId == removed.OwnerId && p.Id == removed.Id;
    };
    const auto forget = [&](zub::Shared<std::vector<PropertySet>>& sets) {
        sets.Edit()[static_cast<std::size_t>(removed.OwnerId)].reset(static_cast<std::size_t>(removed.Id));
    };
    // Few properties are temporary and nearly all that are removed: the long list is hardly ever searched.
    if (removed.Duration == BuffTiming::Permanent && std::ranges::none_of(*permanent_, same))
        forget(heldForGood_);
    if (!has(heldForGood_, removed.OwnerId, removed.Id) && std::ranges::none_of(*temporary_, same))
        forget(held_);
}

void CardPropertyMap::RemoveAll(BuffTiming timing) {
    if (!HasAny(timing)) return;
    std::vector<CardProperty> removed;
    std::erase_if(listOf(timing).Edit(), [&](const CardProperty& property) {
        if (property.Duration != timing) return false;
        removed.push_back(property);
        return true;
    });
    for (const CardProperty& property : removed) updateHeld(property);
}

PropertySet CardPropertyMap::AllPropertyIds(int ownerId) const {
    const auto owner = static_cast<std::size_t>(ownerId);
    return owner < held_->size() ? (*held_)[owner] : PropertySet{};
}

std::vector<CardProperty> CardPropertyMap::AllProperties(int ownerId) const {
    std::vector<CardProperty> result;
    if (AllPropertyIds(ownerId).none()) return result;
    const auto isOwners = [&](const CardProperty& p) { return p.OwnerId == ownerId; };
    std::ranges::copy_if(*permanent_, std::back_inserter(result), isOwners);
    std::ranges::copy_if(*temporary_, std::back_inserter(result), isOwners);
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

bool CardPropertyMap::HasAny(BuffTiming timing) const {
    return std::ranges::any_of(listOf(timing), [&](const CardProperty& p) { return p.Duration == timing; });
}

} // namespace QueltServerCore

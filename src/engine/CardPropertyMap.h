#pragma once

#include "engine/CardProperty.h"
#include "foundation/Shared.h"

namespace QueltServerCore {

// The properties of all cards, or of all players, of one state. The rules ask for a property of a card more
// often than for anything else, so that question must not walk lists.
class CardPropertyMap {
public:
    void Add(const CardProperty& property);
    // Removes the first one that equals it; nothing happens when there is none.
    void Remove(const CardProperty& property);
    void RemoveAll(BuffTiming timing);

    // Whether the owner holds the property, be it active or not.
    bool Has(int ownerId, PropertyId id) const { return has(held_, ownerId, id); }
    bool HasAnyOf(int ownerId, const PropertySet& ids) const {
        const auto owner = static_cast<std::size_t>(ownerId);
        return owner < held_->size() && ((*held_)[owner] & ids).any();
    }
    PropertySet AllPropertyIds(int ownerId) const;
    std::vector<CardProperty> AllProperties(int ownerId) const;
    std::vector<CardProperty> AllProperties(int ownerId, PropertyId id) const;
    std::vector<CardProperty> AllProperties(int ownerId, BuffTiming timing) const;
    // In the order in which they were added, across owners.
    std::vector<CardProperty> AllProperties(BuffTiming timing) const;
    bool HasAny(BuffTiming timing) const;

private:
    const std::vector<CardProperty>& listOf(BuffTiming timing) const;
    zub::Shared<std::vector<CardProperty>>& listOf(BuffTiming timing);
    void updateHeld(const CardProperty& removed);
    static void note(zub::Shared<std::vector<PropertySet>>& sets, const CardProperty& property);
    static bool has(const zub::Shared<std::vector<PropertySet>>& sets, int ownerId, PropertyId id) {
        const auto owner = static_cast<std::size_t>(ownerId);
        return id != PropertyId::Unknown && owner < sets->size() &&
               (*sets)[owner][static_cast<std::size_t>(id)];
    }

    // Both in the order added. Those for good are many and hardly ever change, so they are kept apart.
    zub::Shared<std::vector<CardProperty>> permanent_, temporary_;
    zub::Shared<std::vector<PropertySet>> held_, heldForGood_; // by owner id
};

} // namespace QueltServerCore

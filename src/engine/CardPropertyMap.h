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
    bool Has(int ownerId, PropertyId id) const;
    PropertySet AllPropertyIds(int ownerId) const;
    std::vector<CardProperty> AllProperties(int ownerId) const;
    std::vector<CardProperty> AllProperties(int ownerId, PropertyId id) const;
    // In the order in which they were added, across owners.
    std::vector<CardProperty> AllProperties(BuffTiming timing) const;
    bool HasAny(BuffTiming timing) const;

private:
    struct Data {
        std::vector<CardProperty> Properties; // in the order added
        std::vector<PropertySet> Held;        // by owner id
    };
    zub::Shared<Data> data_;
};

} // namespace QueltServerCore

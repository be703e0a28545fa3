#pragma once

#include "engine/CardProperty.h"
#include "foundation/Shared.h"

#include <algorithm>
#include <concepts>

namespace QueltServerCore {

// The properties of all cards, or of all players, of one state. The rules ask for a property of a card more
// often than for anything else, so that question must not walk lists.
class CardPropertyMap {
public:
    void Add(const CardProperty& property);
    // Removes the first one that equals it; nothing happens when there is none.
    void Remove(const CardProperty& property);
    // Those that pass; what is held for good stays.
    template <std::predicate<const CardProperty&> Predicate>
    void RemoveAll(const Predicate& isGone) {
        if (std::ranges::none_of(temporary_, isGone)) return;
        for (const CardProperty& p : temporary_)
            if (isGone(p) && !has(*heldForGood_, p.OwnerId, p.Id)) setOf(p).reset(std::size_t(p.Id));
        std::erase_if(temporary_, isGone);
        for (const CardProperty& p : temporary_)
            setOf(p).set(std::size_t(p.Id)); // held for another reason, too
    }

    // Those of the timing, which must be one that ends, with owners that pass.
    template <std::predicate<int> Predicate>
    void RemoveAll(BuffTiming timing, const Predicate& ofOwner) {
        RemoveAll([&](const CardProperty& p) { return p.Duration == timing && ofOwner(p.OwnerId); });
    }

    // Whether the owner holds the property, be it active or not.
    bool Has(int ownerId, PropertyId id) const { return has(held_, ownerId, id); }
    bool HasAnyOf(int ownerId, const PropertySet& ids) const {
        const auto owner = static_cast<std::size_t>(ownerId);
        return owner < held_.size() && (held_[owner] & ids).any();
    }
    PropertySet AllPropertyIds(int ownerId) const {
        const auto owner = static_cast<std::size_t>(ownerId);
        return owner < held_.size() ? held_[owner] : PropertySet{};
    }
    std::vector<CardProperty> AllProperties(int ownerId) const;
    std::vector<CardProperty> AllProperties(int ownerId, PropertyId id) const;
    std::vector<CardProperty> AllProperties(int ownerId, BuffTiming timing) const;
    // Those that end some time, in the order added.
    const std::vector<CardProperty>& Temporary() const { return temporary_; }
    // In the order in which they were added, across owners.
    std::vector<CardProperty> AllProperties(BuffTiming timing) const;

private:
    using PropertySets = std::vector<PropertySet>; // by owner id

    const std::vector<CardProperty>& listOf(BuffTiming timing) const;
    PropertySet& setOf(const CardProperty& held) { return held_[static_cast<std::size_t>(held.OwnerId)]; }
    static void note(PropertySets& sets, const CardProperty& property);
    static bool has(const PropertySets& sets, int ownerId, PropertyId id) {
        const auto owner = static_cast<std::size_t>(ownerId);
        return id != PropertyId::Unknown && owner < sets.size() && sets[owner][static_cast<std::size_t>(id)];
    }

    // Both in the order added. Those for good are many and hardly ever change: copies of a state share them.
    zub::Shared<std::vector<CardProperty>> permanent_;
    std::vector<CardProperty> temporary_;
    zub::Shared<PropertySets> heldForGood_;
    PropertySets held_; // for good or for a time
};

} // namespace QueltServerCore

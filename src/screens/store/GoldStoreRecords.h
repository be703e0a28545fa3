#pragma once

#include "foundation/Members.h"

#include <optional>
#include <string>
#include <vector>

namespace quelt {

// What the store sells.
enum class ItemType : int { Foil, Avatar, Playmat, Gold, DeckSlots };
zub::EnumNames NamesOf(ItemType);

enum class ItemAvailability : int {
    Available,
    NotEnoughCurrency,
    // In this period of the store.
    AlreadyPurchasedToday,
    MaxItemsOwned
};
zub::EnumNames NamesOf(ItemAvailability);

// One offer.
class JsonGoldStoreItem : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The card of a foil, the name of an avatar or playmat, or the server's own name of the offer.
    std::string StringId;
    ItemAvailability Availability = ItemAvailability::Available;
    std::string UnableToBuyReason;
    ItemType Type = ItemType::Foil;
    int Quantity = 0;
    int Price = 0;
    std::string PriceType;
    int Owned = 0;
};

// What the server tells of the player's money along with everything else.
class JsonGoldStoreMoney : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Not in every answer.
    std::optional<int> GoldLeft;
    std::optional<int> GemsLeft;
};

class JsonGoldStoreRoot : public JsonGoldStoreMoney {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Seconds until the offers change, with decimals.
    std::string TimerUntilUpdate;
    std::vector<JsonGoldStoreItem> Items;
    // Gold for gems.
    std::vector<JsonGoldStoreItem> Exchanges;
};

class JsonGoldStoreBuyResult : public JsonGoldStoreMoney {};

} // namespace quelt

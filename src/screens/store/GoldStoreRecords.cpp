#include "screens/store/GoldStoreRecords.h"

#include "foundation/RecordValues.h"

namespace quelt {

using zub::Field;

namespace {

const zub::Member itemMembers[] = {Field<&JsonGoldStoreItem::StringId>("StringId"),
                                   Field<&JsonGoldStoreItem::Availability>("Availability"),
                                   Field<&JsonGoldStoreItem::UnableToBuyReason>("UnableToBuyReason"),
                                   Field<&JsonGoldStoreItem::Type>("Type"),
                                   Field<&JsonGoldStoreItem::Quantity>("Quantity"),
                                   Field<&JsonGoldStoreItem::Price>("Price"),
                                   Field<&JsonGoldStoreItem::PriceType>("PriceType"),
                                   Field<&JsonGoldStoreItem::Owned>("Owned")};

const zub::Member moneyMembers[] = {Field<&JsonGoldStoreMoney::GoldLeft>("GoldLeft"),
                                    Field<&JsonGoldStoreMoney::GemsLeft>("GemsLeft")};

const zub::Member rootMembers[] = {Field<&JsonGoldStoreRoot::TimerUntilUpdate>("TimerUntilUpdate"),
                                   Field<&JsonGoldStoreRoot::Items>("Items"),
                                   Field<&JsonGoldStoreRoot::Exchanges>("Exchanges")};

constexpr zub::EnumName types[] = {{"Foil", 0}, {"Avatar", 1}, {"Playmat", 2}, {"Gold", 3}, {"DeckSlots", 4}};
constexpr zub::EnumName availabilities[] = {
    {"Available", 0}, {"NotEnoughCurrency", 1}, {"AlreadyPurchasedToday", 2}, {"MaxItemsOwned", 3}};

} // namespace

const zub::MemberTable JsonGoldStoreItem::Members{"JsonGoldStoreItem", nullptr, itemMembers};
const zub::MemberTable JsonGoldStoreMoney::Members{"JsonGoldStoreMoney", nullptr, moneyMembers};
const zub::MemberTable JsonGoldStoreRoot::Members{"JsonGoldStoreRoot", &JsonGoldStoreMoney::Members,
                                                  rootMembers};

zub::EnumNames NamesOf(ItemType) {
    return types;
}

zub::EnumNames NamesOf(ItemAvailability) {
    return availabilities;
}

} // namespace quelt

/*
 * Ties the fields of an opened chest, and of the things in it, to the names they bear in the
 * server's data. Two arrays list the fields, and the static tables handed out by GetMembers refer
 * to them. A name may differ from its field: DuplicateCardId goes under "duplicateCard".
 */
#include "net/records/ArenaChest.h"

namespace quelt {

using zub::Field;

namespace {

const zub::Member itemMembers[] = {
    Field<&ArenaRewardItem::PlayerId>("playerId"), Field<&ArenaRewardItem::Qty>("qty"),
    Field<&ArenaRewardItem::ItemType>("itemType"), Field<&ArenaRewardItem::ItemId>("itemId"),
    Field<&ArenaRewardItem::Desc>("desc"),         Field<&ArenaRewardItem::DuplicateCardId>("duplicateCard"),
};
const zub::Member chestMembers[] = {Field<&ArenaChestModel::ChestId>("chestId"),
                                    Field<&ArenaChestModel::Items>("items")};

} // namespace

const zub::MemberTable ArenaRewardItem::Members{"ArenaRewardItem", nullptr, itemMembers};
const zub::MemberTable ArenaChestModel::Members{"ArenaChestModel", nullptr, chestMembers};

zub::EnumNames NamesOf(ArenaRewardType) {
    using enum ArenaRewardType;
    // Static, as what is returned may still refer to the array after the call.
    static constexpr zub::EnumName names[] = {{"Gold", int(Gold)},     {"Gem", int(Gem)},
                                              {"Foil", int(Foil)},     {"Playmat", int(Playmat)},
                                              {"Avatar", int(Avatar)}, {"GoldenTicket", int(GoldenTicket)}};
    return names;
}

} // namespace quelt

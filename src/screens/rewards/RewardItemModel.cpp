/*
 * Turns the server's rewards into the client's own kinds and adds won foils to the stored
 * collection.
 */
#include "screens/rewards/RewardItemModel.h"

#include "cards/ItemRepository.h"
#include "foundation/Errors.h"
#include "net/records/ArenaChest.h"

#include <array>

namespace quelt {

zub::EnumNames NamesOf(RewardItemType) {
    using enum RewardItemType;
    static constexpr zub::EnumName names[] = {
        {"Gold", int(Gold)},       {"Gems", int(Gems)},     {"Foil", int(Foil)},    {"Card", int(Card)},
        {"Playmat", int(Playmat)}, {"Avatar", int(Avatar)}, {"Ticket", int(Ticket)}};
    return names;
}

RewardItemModel RewardItemModel::Of(const ArenaRewardItem& item) {
    using enum RewardItemType;
    // In the order of ArenaRewardType.
    constexpr std::array types{Gold, Gems, Foil, Playmat, Avatar, Ticket};
    // The two enums are numbered differently: 3 gives Playmat here, though 3 is Card in
    // RewardItemType. A negative value wraps to a huge one and is refused too.
    const auto type = static_cast<std::size_t>(item.ItemType);
    if (type >= types.size()) throw zub::ArgumentError("Unknown Reward Item Type");
    return {item.ItemId, types[type], item.Qty};
}

void KeepFoils(const Rewards& rewards) {
    using QueltServerCore::ItemRepository;
    ItemRepository::Items foils;
    // Amounts of the same foil add up, so entries of 1 and 2 are saved as 3.
    for (const RewardItemModel& reward : rewards)
        if (reward.Type == RewardItemType::Foil) foils[reward.ItemId] += reward.Amount;
    ItemRepository::SaveItems(ItemRepository::FoilCategory, foils);
}

} // namespace quelt

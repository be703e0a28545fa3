#pragma once

#include "foundation/ValueTypes.h"

#include <string>
#include <vector>

namespace quelt {

class ArenaRewardItem;

enum class RewardItemType : int { Gold, Gems, Foil, Card, Playmat, Avatar, Ticket };
zub::EnumNames NamesOf(RewardItemType);

// Something that the player has won.
struct RewardItemModel {
    // A card's string id, or that of a portrait or playmat.
    std::string ItemId;
    RewardItemType Type = RewardItemType::Gold;
    int Amount = 0;
    // A foil that the player has often enough: it is shown first, and this comes in its place.
    std::string DuplicateCardId = {};

    // What the player gets, without the duplicate that it may have replaced. Throws an ArgumentError when it
    // is of a kind that this version does not know.
    static RewardItemModel Of(const ArenaRewardItem& item);
};

using Rewards = std::vector<RewardItemModel>;

// Adds the won foils to those that the player owns on this device.
void KeepFoils(const Rewards& rewards);

} // namespace quelt

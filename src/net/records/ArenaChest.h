#pragma once

#include "foundation/Members.h"

#include <optional>
#include <string>
#include <vector>

namespace quelt {

// What can lie in a chest. Numbers as the server sends them.
enum class ArenaRewardType : int { Gold, Gem, Foil, Playmat, Avatar, GoldenTicket };
zub::EnumNames NamesOf(ArenaRewardType);

// One thing from a chest.
class ArenaRewardItem : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string PlayerId;
    int Qty = 0;
    ArenaRewardType ItemType = ArenaRewardType::Gold;
    // A card's string id, or that of a portrait or playmat.
    std::string ItemId;
    std::string Desc;
    // A card that the player had already, in whose place this comes.
    std::string DuplicateCardId;
    bool IsDuplicateCardReward() const { return !DuplicateCardId.empty(); }
};

// A chest that has been opened, and waits to be redeemed.
class ArenaChestModel : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string ChestId;
    std::vector<ArenaRewardItem> Items;
};

} // namespace quelt

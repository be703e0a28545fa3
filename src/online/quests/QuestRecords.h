#pragma once

#include "foundation/Members.h"
#include "screens/rewards/RewardItemModel.h"

#include <string>
#include <vector>

namespace quelt {

// Numbers as the server sends them.
enum class QuestRewardType : int { Gold, Gems, Foil };
zub::EnumNames NamesOf(QuestRewardType);

class JsonQuests_QuestReward : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // For a foil the card's string id.
    std::string ItemId;
    QuestRewardType Type = QuestRewardType::Gold;
    int Amount = 0;

    // Throws an ArgumentError when it is of a kind that this version does not know.
    RewardItemModel ToModel() const;
};

class JsonQuests_Quest : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int QuestId = 0;
    std::string Description;
    std::string Type;
    // Steps to go, and those that are done.
    int Target = 0, Progress = 0;
    std::vector<JsonQuests_QuestReward> Rewards;
};

class JsonQuests_Root : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string Result;
    std::vector<JsonQuests_Quest> ActiveQuests;
    // Since the player has looked last.
    std::vector<JsonQuests_Quest> NewQuests;
    // Their rewards are still to be taken.
    std::vector<JsonQuests_Quest> CompletedQuests;
};

} // namespace quelt

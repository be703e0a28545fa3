#include "online/quests/QuestRecords.h"

#include "foundation/Errors.h"

namespace quelt {

using zub::Field;

namespace {

const zub::Member rewardMembers[] = {Field<&JsonQuests_QuestReward::ItemId>("itemid"),
                                     Field<&JsonQuests_QuestReward::Type>("type"),
                                     Field<&JsonQuests_QuestReward::Amount>("amount")};
const zub::Member questMembers[] = {
    Field<&JsonQuests_Quest::QuestId>("questid"),   Field<&JsonQuests_Quest::Description>("description"),
    Field<&JsonQuests_Quest::Type>("type"),         Field<&JsonQuests_Quest::Target>("target"),
    Field<&JsonQuests_Quest::Progress>("progress"), Field<&JsonQuests_Quest::Rewards>("rewards")};
const zub::Member rootMembers[] = {Field<&JsonQuests_Root::Result>("result"),
                                   Field<&JsonQuests_Root::ActiveQuests>("activequests"),
                                   Field<&JsonQuests_Root::NewQuests>("newquests"),
                                   Field<&JsonQuests_Root::CompletedQuests>("completedquests")};

} // namespace

const zub::MemberTable JsonQuests_QuestReward::Members{"JsonQuests_QuestReward", nullptr, rewardMembers};
const zub::MemberTable JsonQuests_Quest::Members{"JsonQuests_Quest", nullptr, questMembers};
const zub::MemberTable JsonQuests_Root::Members{"JsonQuests_Root", nullptr, rootMembers};

zub::EnumNames NamesOf(QuestRewardType) {
    using enum QuestRewardType;
    static constexpr zub::EnumName names[] = {{"Gold", int(Gold)}, {"Gems", int(Gems)}, {"Foil", int(Foil)}};
    return names;
}

RewardItemModel JsonQuests_QuestReward::ToModel() const {
    switch (Type) {
    case QuestRewardType::Gold:
        return {ItemId, RewardItemType::Gold, Amount};
    case QuestRewardType::Gems:
        return {ItemId, RewardItemType::Gems, Amount};
    case QuestRewardType::Foil:
        return {ItemId, RewardItemType::Foil, Amount};
    }
    throw zub::ArgumentError("Unknown reward type: " + zub::ToText(Type));
}

} // namespace quelt

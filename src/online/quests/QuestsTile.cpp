/*
 * Spreads the quests of one server reply over a fixed row of slots. SetupView fills them from the
 * first on, SetupQuest resets and fills a single slot, and a click on a finished quest leads
 * through ShowRewards to the rewards screen.
 */
#include "online/quests/QuestsTile.h"

#include "client/QueltClientConfig.h"
#include "foundation/Errors.h"
#include "online/quests/QuestView.h"
#include "screens/rewards/RewardsScreen.h"

#include <map>

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

const zub::Member members[] = {
    Required(Field<&QuestsTile::spinner>("spinner")),
    Required(Field<&QuestsTile::infoPopup>("infoPopup")),
    Required(Field<&QuestsTile::quests>("quests")),
    Required(Field<&QuestsTile::noQuestsText>("noQuestsText")),
};

} // namespace

const zub::MemberTable QuestsTile::Members{"QuestsTile", &Component::Members, members};

std::string QuestsTile::GetUrl() const {
    return QueltClientConfig::GameServerUrl() + "/Quest";
}

void QuestsTile::HideAllView() {
    for (const auto& slot : quests) slot->Owner().SetActive(false);
    noQuestsText->SetActive(false);
}

void QuestsTile::SetupView(const JsonQuests_Root& document) {
    auto slot = quests.begin();
    // All three lists share the slot iterator, so each goes on where the one before stopped, and
    // quests beyond the last slot are dropped. The animation must follow SetupQuest, whose Renew
    // would hide its parts again and remove the click action.
    const auto fill = [&](const std::vector<JsonQuests_Quest>& list, const auto& animate) {
        for (const JsonQuests_Quest& quest : list) {
            if (slot == quests.end()) return;
            SetupQuest(**slot, quest);
            animate(**slot, quest);
            ++slot;
        }
    };
    fill(document.CompletedQuests, [this](QuestView& view, const JsonQuests_Quest& quest) {
        // The quest is captured by value because the click comes long after the reference to the
        // document may have ended.
        view.AnimateReward(quest.Target, [this, quest] { ShowRewards(quest); });
    });
    fill(document.ActiveQuests, [](QuestView&, const JsonQuests_Quest&) {});
    fill(document.NewQuests, [](QuestView& view, const JsonQuests_Quest&) { view.AnimateNewQuest(); });
    noQuestsText->SetActive(slot == quests.begin());
}

void QuestsTile::SetupQuest(QuestView& slot, const JsonQuests_Quest& quest) {
    slot.Renew();
    slot.SetDescription(quest.Description + ": ");
    slot.SetupProgress(quest.Progress, quest.Target);
    // A slot shows one number for each kind, so equal kinds are summed: foils with amounts 1 and 1
    // become a single 2.
    std::map<QuestRewardType, int> amounts; // two foils are two rewards
    for (const JsonQuests_QuestReward& reward : quest.Rewards) amounts[reward.Type] += reward.Amount;
    for (const auto& [type, amount] : amounts) slot.SeturReward(type, amount);
    slot.Owner().SetActive(true);
}

void QuestsTile::ShowRewards(const JsonQuests_Quest& quest) {
    Rewards rewards;
    try {
        for (const JsonQuests_QuestReward& reward : quest.Rewards) rewards.push_back(reward.ToModel());
    } catch (const zub::ArgumentError&) {
        // One reward of an unknown kind stops the whole list: the popup appears and the rewards
        // screen is not opened.
        return infoPopup->Show(
            {.header = "Error", .text = FailureText(std::current_exception()), .button1Text = "OK"});
    }
    RewardsScreenStarter::Open(std::move(rewards),
                               "/Quest/CompleteQuest?questId=" + std::to_string(quest.QuestId), 0);
}

} // namespace quelt

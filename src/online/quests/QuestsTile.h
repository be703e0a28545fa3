#pragma once

#include "net/www/TileLoadingComponent.h"
#include "online/quests/QuestRecords.h"

namespace quelt {

class QuestView;

// The player's quests, as many as there are places for: finished ones first, new ones last.
class QuestsTile : public TileLoadingComponent<JsonQuests_Root> {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<platform::Handle<QuestView>> quests;
    platform::Handle<platform::Object> noQuestsText;

    void SetupView(const JsonQuests_Root& document) override;

protected:
    std::string GetUrl() const override;
    void HideAllView() override;

private:
    static void SetupQuest(QuestView& slot, const JsonQuests_Quest& quest);
    // Opens the screen on which the player takes them.
    void ShowRewards(const JsonQuests_Quest& quest);
};

} // namespace quelt

#pragma once

#include "net/records/ArenaChest.h"
#include "platform/core/scene/Component.h"

namespace quelt {

class InfoPopupV2;
class RewardsScreenView;

// The chest at the end of a run. What lies in it counts once the game server knows that the player has taken
// it.
class ArenaRewardsScreen : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<RewardsScreenView> view;
    platform::Handle<InfoPopupV2> infoPopup;

    // The game server has the chest at this path.
    static void ShowReward(const std::string& chestPath);

private:
    void RequestChest(const std::string& chestPath);
    void Show(const ArenaChestModel& chest);
    void RedeemChest();

    ArenaChestModel chest_;
};

} // namespace quelt

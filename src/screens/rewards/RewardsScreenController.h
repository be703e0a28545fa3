#pragma once

#include "platform/core/scene/Handle.h"
#include "screens/rewards/ChestRecords.h"

namespace quelt {

// The player's chests: he chooses a kind, opens one and redeems what lay in it. Lives as long as the screen.
class RewardsScreenController : public std::enable_shared_from_this<RewardsScreenController> {
public:
    RewardsScreenController(IChestsScreenView& view, IRewardsScreenNet& net) : view_(view), net_(net) {}

    void SetUpView();

private:
    using Action = RewardsScreenViewModel::Action;

    void GetChests();
    void TakeChests(const PageModel& page);
    void GetReward();
    void RedeemChest();
    void GoTo(int index);
    void ShowLoading();
    void ShowKind();
    void ShowReward(const ArenaChestModel& chest);
    void ShowNone();
    Action Do(void (RewardsScreenController::*operation)());

    platform::Handle<IChestsScreenView> view_;
    platform::Handle<IRewardsScreenNet> net_;
    int currentChestIndex = 0;
    // The chest that is open.
    std::string redeemId;
    std::vector<ChestInfoModel> chestsList;
};

} // namespace quelt

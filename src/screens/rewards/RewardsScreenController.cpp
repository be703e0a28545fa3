#include "screens/rewards/RewardsScreenController.h"

#include "net/www/HttpStatusException.h"

namespace quelt {

using This = RewardsScreenController;

This::Action This::Do(void (This::*operation)()) {
    return [self = shared_from_this(), operation] { (self.get()->*operation)(); };
}

void This::SetUpView() {
    ShowLoading();
    GetChests();
}

void This::ShowLoading() {
    RewardsScreenViewModel loading;
    loading.IsLoading = true;
    view_->Setup(loading);
}

void This::GetChests() {
    chestsList.clear();
    net_->FetchAvailableChests([self = shared_from_this()](const PageModel& page) { self->TakeChests(page); },
                               [self = shared_from_this()](const HttpStatusException&) { self->ShowNone(); });
}

void This::TakeChests(const PageModel& page) {
    if (!page.Transit.ChestId.empty()) return ShowReward(page.Transit);
    if (page.Chests.empty()) return ShowNone();
    chestsList = page.Chests;
    if (currentChestIndex >= static_cast<int>(chestsList.size())) currentChestIndex = 0;
    ShowKind();
}

void This::ShowNone() {
    RewardsScreenViewModel model;
    model.RefreshButtonAction = Do(&This::SetUpView);
    view_->Setup(model);
}

void This::ShowKind() {
    const ChestInfoModel& kind = chestsList[static_cast<std::size_t>(currentChestIndex)];
    const auto wayTo = [this](int index) -> Action {
        if (index < 0 || index >= static_cast<int>(chestsList.size())) return {};
        return [self = shared_from_this(), index] { self->GoTo(index); };
    };
    RewardsScreenViewModel model;
    model.State = RewardsViewStates::ChestChoose;
    model.ViewButtonAction = Do(&This::GetReward);
    model.ChestCount = kind.ChestsCount;
    model.ChestName = kind.Description;
    model.NextButtonAction = wayTo(currentChestIndex + 1);
    model.PrevButtonAction = wayTo(currentChestIndex - 1);
    model.RefreshButtonAction = Do(&This::SetUpView);
    view_->Setup(model);
}

void This::GoTo(int index) {
    currentChestIndex = index;
    ShowKind();
}

void This::ShowReward(const ArenaChestModel& chest) {
    redeemId = chest.ChestId;
    RewardsScreenViewModel model;
    model.State = RewardsViewStates::Redeem;
    model.RewardChest = chest;
    model.ViewButtonAction = Do(&This::RedeemChest);
    view_->Setup(model);
}

// After a failure the list tells what the server has done.
void This::GetReward() {
    const std::string id = chestsList[static_cast<std::size_t>(currentChestIndex)].Id;
    ShowLoading();
    net_->OpenChest(
        id, [self = shared_from_this()](const ArenaChestModel& chest) { self->ShowReward(chest); },
        [self = shared_from_this()](const HttpStatusException&) { self->SetUpView(); });
}

void This::RedeemChest() {
    ShowLoading();
    net_->RedeemChest(
        redeemId, [self = shared_from_this()](const RedeemedChestResponce&) { self->GetChests(); },
        [self = shared_from_this()](const HttpStatusException&) { self->SetUpView(); });
}

} // namespace quelt

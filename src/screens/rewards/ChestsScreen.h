#pragma once

#include "screens/rewards/ChestRecords.h"
#include "screens/rewards/RewardItemModel.h"
#include "screens/rewards/RewardSlots.h"

namespace platform {
class Animator;
class Button;
class TextMesh;
} // namespace platform

namespace quelt {

class RewardItemsFabric;

// The calls of the chests' screen. Their failures are told in an alert.
class RewardsScreenNetController : public platform::Component, public IRewardsScreenNet {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void FetchAvailableChests(std::function<void(const PageModel&)> onSuccess, OnError onError) override;
    void RedeemChest(const std::string& id, std::function<void(const RedeemedChestResponce&)> onSuccess,
                     OnError onError) override;
    void OpenChest(const std::string& id, std::function<void(const ArenaChestModel&)> onSuccess,
                   OnError onError) override;
};

// A chest of the chosen kind, and what flies out of it: three things at a time, and a portrait alone.
class ChestsScreenView : public platform::Component, public IChestsScreenView {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using Button = platform::Handle<platform::Button>;

    platform::Handle<RewardItemsFabric> rewardItemsFabric;
    Button openButton, chestOpenButton, redeemButton, skipAnimBtn, nextButton, prevButton, refreshButton;
    platform::Handle<RewardSlots> slots;
    platform::Handle<platform::Object> loadingWheel, chestInfoHolder, nochests;
    // What is copied for each chest, and the copies' parent.
    platform::Handle<platform::Object> chestPrefab, chestParent;
    platform::Handle<platform::TextMesh> chestNameText;

    void Setup(const RewardsScreenViewModel& data) override;
    void SkipChestAnim();

protected:
    void OnStart() override;

private:
    using Items = std::vector<ArenaRewardItem>;
    struct Won {
        ArenaRewardType Type;
        platform::Handle<BaseRewardAnimation> Thing;
    };

    void ResetUI();
    void MakeChest();
    zub::Routine PrepareArt();
    zub::Routine Open(Items items);
    void AnimateRewards(std::vector<Won> things);
    void EndReveal();

    bool isArtReady_ = false;
    platform::Handle<platform::Object> chestObject;
    RewardSlots::Things shown_;
    zub::RoutineHandle reveal_;
};

class RewardsScreenV2Starter : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ChestsScreenView> view;
    platform::Handle<RewardsScreenNetController> net;

    // In place of so many screens.
    static void Open(int screensToPop);
    void StartScreen();
};

} // namespace quelt

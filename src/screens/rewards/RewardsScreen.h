#pragma once

#include "screens/rewards/RewardItemModel.h"
#include "screens/rewards/RewardSlots.h"

#include <memory>

namespace platform {
class Animator;
class Button;
class Label;
} // namespace platform

namespace quelt {

class Nav2Screen;
class RewardItemsFabric;

class IRewardsScreenView {
public:
    virtual ~IRewardsScreenView() = default;
    // `redeemAction` follows when the player has seen all and goes on.
    virtual void Setup(Rewards rewards, std::string screenName, bool isContinueTextActive,
                       std::function<void()> redeemAction) = 0;
    // For who cannot redeem them now.
    virtual void OfferWayBack() = 0;
};

class IRewardsScreenNetwork {
public:
    virtual ~IRewardsScreenNetwork() = default;
    virtual void Redeem(const std::string& endpoint, std::function<void()> onRedeemed) = 0;
};

// Tells the server, on a screen of its own that says what fails.
class RewardsScreenNetwork : public IRewardsScreenNetwork {
public:
    void Redeem(const std::string& endpoint, std::function<void()> onRedeemed) override;
};

// What a quest has brought: it counts once the server knows that the player has taken it. The controller
// lives in the screen's start action, which runs again after a failure.
class QuestsRewardsScreenController : public std::enable_shared_from_this<QuestsRewardsScreenController> {
public:
    QuestsRewardsScreenController(Rewards rewards, std::string redeemEndpoint,
                                  std::shared_ptr<IRewardsScreenNetwork> network,
                                  std::function<void()> callback)
        : _rewards(std::move(rewards)), _redeemEndpoint(std::move(redeemEndpoint)),
          _network(std::move(network)), callback_(std::move(callback)) {}

    void SetUpView(IRewardsScreenView& view);
    void Redeem();

private:
    Rewards _rewards;
    std::string _redeemEndpoint;
    std::shared_ptr<IRewardsScreenNetwork> _network;
    std::function<void()> callback_;
    bool hasTried_ = false;
};

// Shows what the player has won. Opened by quests and by the campaign.
class RewardsScreenStarter : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Of a quest, redeemed at a path of the game server.
    static void Open(Rewards rewards, std::string redeemEndpoint, int screensToPop,
                     std::function<void()> callback = {});
    // Of a mission; the callback follows when the player goes on.
    static void Open(Rewards rewards, int screensToPop, std::function<void()> callback);
    // Or about to open.
    static bool IsOpen();
    // To try the screen.
    void ShowSome();

private:
    static void ShowOfMission(const Rewards& rewards, const std::function<void()>& callback);
};

// The things fly out of a chest.
class RewardsScreenView : public platform::Component, public IRewardsScreenView {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Animator> chestAnimator;
    platform::Handle<RewardSlots> slots;
    platform::Handle<platform::Label> pageHeader;
    platform::Handle<RewardItemsFabric> rewardItemsFabric;
    platform::Handle<platform::Button> continueBtn, skipAnimBtn, backButton;
    platform::Handle<platform::Object> continueText;

    void Setup(Rewards rewards, std::string screenName, bool isContinueTextActive,
               std::function<void()> redeemAction) override;
    void OfferWayBack() override;
    void SkipChestAnim();

private:
    zub::Routine Prepare(Rewards rewards);
    void OnFinishAnimations();

    bool isContinueTextActive_ = false;
    RewardSlots::Things things_;
    std::stop_source cancellation_;
};

} // namespace quelt

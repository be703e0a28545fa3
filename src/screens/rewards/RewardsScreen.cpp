#include "screens/rewards/RewardsScreen.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "net/www/DoNetwork.h"
#include "net/www/ServerReply.h"
#include "net/www/ZubNetworkRequest.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "platform/world/Animator.h"
#include "screens/rewards/RewardItemsFabric.h"
#include "shell/nav/Nav2Screen.h"
#include "uikit/input/FlexEvents.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

using View = RewardsScreenView;
using Starter = RewardsScreenStarter;

constexpr const char* rewardsScreen = "RewardsScreen";
constexpr float scaleOfOne = 5, scaleOfSeveral = 3;

const zub::Member viewMembers[] = {
    Required(Field<&View::chestAnimator>("chestAnimator")),
    Required(Field<&View::slots>("slots")),
    Required(Field<&View::pageHeader>("pageHeader")),
    Required(Field<&View::rewardItemsFabric>("rewardItemsFabric")),
    Required(Field<&View::continueBtn>("continueBtn")),
    Required(Field<&View::skipAnimBtn>("skipAnimBtn")),
    Required(Field<&View::backButton>("backButton")),
    Required(Field<&View::continueText>("continueText")),
    platform::Operation<&View::SkipChestAnim>("SkipChestAnim"),
};
const zub::Member starterMembers[] = {platform::Operation<&Starter::ShowSome>("ShowSome")};

} // namespace

const zub::MemberTable View::Members{"RewardsScreenView", &Component::Members, viewMembers};
const zub::MemberTable Starter::Members{"RewardsScreenStarter", &Component::Members, starterMembers};

void RewardsScreenNetwork::Redeem(const std::string& endpoint, std::function<void()> onRedeemed) {
    DoNetwork::PushSubmitOnce(ZubNetworkRequest::Post(QueltClientConfig::GameServerUrl() + endpoint,
                                                      LoginInfo::Instance()->GetAuthHeaders()),
                              "Redeeming rewards",
                              [onRedeemed = std::move(onRedeemed)](const std::string& reply) {
                                  AcceptedReply(reply);
                                  Nav2Manager::Instance()->SetupPop(1);
                                  onRedeemed();
                              });
}

void QuestsRewardsScreenController::SetUpView(IRewardsScreenView& view) {
    view.Setup(_rewards, "Quest Rewards", true, [self = shared_from_this()] { self->Redeem(); });
    if (hasTried_) view.OfferWayBack();
}

void QuestsRewardsScreenController::Redeem() {
    if (!std::exchange(hasTried_, true)) KeepFoils(_rewards);
    _network->Redeem(_redeemEndpoint, [callback = callback_] {
        if (callback) callback();
        Nav2Manager::Instance()->PopScreens(1);
    });
}

void Starter::Open(Rewards rewards, std::string redeemEndpoint, int screensToPop,
                   std::function<void()> callback) {
    const auto controller = std::make_shared<QuestsRewardsScreenController>(
        std::move(rewards), std::move(redeemEndpoint), std::make_shared<RewardsScreenNetwork>(),
        std::move(callback));
    Nav2Manager::Instance()->PopAndPushScreen(rewardsScreen, screensToPop, [controller](Nav2Screen&) {
        controller->SetUpView(*platform::Find<View>());
    });
}

void Starter::Open(Rewards rewards, int screensToPop, std::function<void()> callback) {
    Nav2Manager::Instance()->PopAndPushScreen(rewardsScreen, screensToPop,
                                              [rewards = std::move(rewards), callback = std::move(callback)](
                                                  Nav2Screen&) { ShowOfMission(rewards, callback); });
}

bool Starter::IsOpen() {
    return Nav2Manager::Instance()->TopItem().Name == rewardsScreen;
}

void Starter::ShowOfMission(const Rewards& rewards, const std::function<void()>& callback) {
    platform::Find<View>()->Setup(rewards, "Mission Rewards", false, [callback] {
        if (callback) callback();
        Nav2Manager::Instance()->PopScreens(1);
    });
}

void Starter::ShowSome() {
    ShowOfMission({{"gold", RewardItemType::Gold, 50},
                   {"gorm", RewardItemType::Foil, 1},
                   {"gems", RewardItemType::Gems, 5}},
                  {});
}

void View::Setup(Rewards rewards, std::string screenName, bool isContinueTextActive,
                 std::function<void()> redeemAction) {
    pageHeader->SetText(std::move(screenName));
    isContinueTextActive_ = isContinueTextActive;
    FlexEvents::SetAction(continueBtn->OnClick, [this, redeemAction = std::move(redeemAction)] {
        continueBtn->SetInteractable(false);
        redeemAction();
    });
    StartRoutine(Prepare(std::move(rewards)));
}

void View::OfferWayBack() {
    continueBtn->SetInteractable(true);
    FlexEvents::SetAction(backButton->OnClick, [] { Nav2Manager::Instance()->PopScreen(); });
    backButton->Owner().SetActive(true);
}

zub::Routine View::Prepare(Rewards rewards) {
    zub::Routine art = rewardItemsFabric->Initialize();
    co_await art;
    rewardItemsFabric->LoadCatalogues();
    chestAnimator->SetTrigger("ShouldOpen");
    if (rewards.size() > RewardSlots::Count) rewards.resize(RewardSlots::Count);
    for (const RewardItemModel& reward : rewards)
        if (const auto thing = rewardItemsFabric->InstansiateRewardItem(reward)) things_.push_back(thing);
    if (things_.empty()) co_return OnFinishAnimations();
    slots->Show(
        things_, things_.size() == 1 ? scaleOfOne : scaleOfSeveral,
        [this] {
            for (const auto& thing : things_) thing->Animate([this] { OnFinishAnimations(); });
        },
        cancellation_.get_token());
}

void View::OnFinishAnimations() {
    skipAnimBtn->Owner().SetActive(false);
    continueText->SetActive(isContinueTextActive_);
    continueBtn->Owner().SetActive(true);
}

void View::SkipChestAnim() {
    chestAnimator->PlayFrom("ChestOpening", 1);
    skipAnimBtn->Owner().SetActive(false);
    cancellation_.request_stop();
}

} // namespace quelt

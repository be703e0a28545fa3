#include "screens/rewards/ChestsScreen.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Logging.h"
#include "net/login/LoginStarter.h"
#include "net/notifications/QueltNotificationsManager.h"
#include "net/www/FailureText.h"
#include "net/www/RecordRequest.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/Button.h"
#include "platform/ui/TextMesh.h"
#include "platform/world/Animator.h"
#include "screens/rewards/RewardItemsFabric.h"
#include "screens/rewards/RewardsScreenController.h"
#include "shell/nav/Nav2Manager.h"
#include "uikit/input/FlexEvents.h"

#include <algorithm>

namespace quelt {

using platform::Handle;
using platform::Required;
using zub::Field;

namespace {

using View = ChestsScreenView;
using Net = RewardsScreenNetController;
using Starter = RewardsScreenV2Starter;

constexpr const char* AVAILABLE_CHESTS_ENDPOINT = "/LootChests/ListChests";
constexpr const char* OPEN_CHEST_ENDPOINT = "/LootChests/OpenChest?chestId=";
constexpr const char* REDEEM_CHEST_ENDPOINT = "/LootChests/RedeemChest?chestId=";
constexpr float scaleOfThings = 3;

const zub::Member viewMembers[] = {
    Required(Field<&View::rewardItemsFabric>("rewardItemsFabric")),
    Required(Field<&View::openButton>("openButton")),
    Required(Field<&View::chestOpenButton>("chestOpenButton")),
    Required(Field<&View::redeemButton>("redeemButton")),
    Required(Field<&View::skipAnimBtn>("skipAnimBtn")),
    Required(Field<&View::nextButton>("nextButton")),
    Required(Field<&View::prevButton>("prevButton")),
    Required(Field<&View::refreshButton>("refreshButton")),
    Required(Field<&View::slots>("slots")),
    Required(Field<&View::loadingWheel>("loadingWheel")),
    Required(Field<&View::chestInfoHolder>("chestInfoHolder")),
    Required(Field<&View::nochests>("nochests")),
    Required(Field<&View::chestPrefab>("chestPrefab")),
    Required(Field<&View::chestParent>("chestParent")),
    Required(Field<&View::chestNameText>("chestNameText")),
    platform::Operation<&View::SkipChestAnim>("SkipChestAnim"),
};
const zub::Member starterMembers[] = {Required(Field<&Starter::view>("view")),
                                      Required(Field<&Starter::net>("net")),
                                      platform::Operation<&Starter::StartScreen>("StartScreen")};

IRewardsScreenNet::OnError toldInAnAlert(IRewardsScreenNet::OnError onError) {
    return [onError = std::move(onError)](const HttpStatusException& error) {
        QueltNotificationsManager::Tell(FailureText(error));
        LoginInfo::HasExpired() ? LoginStarter::SignInAndReturn() : onError(error);
    };
}

void setAction(const View::Button& button, const RewardsScreenViewModel::Action& action) {
    FlexEvents::SetAction(button->OnClick, action);
    button->Owner().SetActive(static_cast<bool>(action));
}

} // namespace

const zub::MemberTable Net::Members{"RewardsScreenNetController", &Component::Members};
const zub::MemberTable View::Members{"ChestsScreenView", &Component::Members, viewMembers};
const zub::MemberTable Starter::Members{"RewardsScreenV2Starter", &Component::Members, starterMembers};

void Net::FetchAvailableChests(std::function<void(const PageModel&)> onSuccess, OnError onError) {
    FetchRecord<PageModel>(
        ZubNetworkRequest::Get(QueltClientConfig::GameServerUrl() + AVAILABLE_CHESTS_ENDPOINT,
                               LoginInfo::Instance()->GetAuthHeaders()),
        *this, std::move(onSuccess), toldInAnAlert(std::move(onError)));
}

void Net::RedeemChest(const std::string& id, std::function<void(const RedeemedChestResponce&)> onSuccess,
                      OnError onError) {
    FetchRecord<RedeemedChestResponce>(
        ZubNetworkRequest::Post(QueltClientConfig::GameServerUrl() + REDEEM_CHEST_ENDPOINT + id,
                                LoginInfo::Instance()->GetAuthHeaders()),
        *this, std::move(onSuccess), toldInAnAlert(std::move(onError)));
}

void Net::OpenChest(const std::string& id, std::function<void(const ArenaChestModel&)> onSuccess,
                    OnError onError) {
    FetchRecord<ArenaChestModel>(
        ZubNetworkRequest::Post(QueltClientConfig::GameServerUrl() + OPEN_CHEST_ENDPOINT + id,
                                LoginInfo::Instance()->GetAuthHeaders()),
        *this, std::move(onSuccess), toldInAnAlert(std::move(onError)));
}

void Starter::Open(int screensToPop) {
    Nav2Manager::Instance()->PopAndPushScreen("RewardsScreenV2", screensToPop,
                                              [](Nav2Screen&) { platform::Find<Starter>()->StartScreen(); });
}

void Starter::StartScreen() {
    std::make_shared<RewardsScreenController>(*view, *net)->SetUpView();
}

void View::OnStart() {
    StartRoutine(PrepareArt());
}

zub::Routine View::PrepareArt() {
    rewardItemsFabric->LoadCatalogues();
    zub::Routine art = rewardItemsFabric->Initialize();
    co_await art;
    isArtReady_ = true;
}

void View::ResetUI() {
    StopRoutine(reveal_);
    for (const Button& button :
         {openButton, chestOpenButton, redeemButton, nextButton, prevButton, refreshButton, skipAnimBtn})
        setAction(button, {});
    for (const Handle<platform::Object>& part : {chestInfoHolder, nochests}) part->SetActive(false);
    if (chestObject) chestObject->Destroy();
    rewardItemsFabric->newInstanceRoot->DestroyChildren();
    shown_.clear();
    slots->PutOutLamps();
}

void View::Setup(const RewardsScreenViewModel& data) {
    ResetUI();
    loadingWheel->SetActive(data.IsLoading);
    if (data.IsLoading) return;
    if (data.State == RewardsViewStates::NoChest) {
        nochests->SetActive(true);
    } else {
        MakeChest();
    }
    if (data.State == RewardsViewStates::ChestChoose) {
        chestNameText->SetText(std::to_string(data.ChestCount) + " " + data.ChestName +
                               (data.ChestCount > 1 ? " Chests" : " Chest"));
        chestInfoHolder->SetActive(true);
        setAction(openButton, data.ViewButtonAction);
        setAction(chestOpenButton, data.ViewButtonAction);
    }
    setAction(nextButton, data.NextButtonAction);
    setAction(prevButton, data.PrevButtonAction);
    setAction(refreshButton, data.RefreshButtonAction);
    if (data.State == RewardsViewStates::Redeem) {
        FlexEvents::SetAction(redeemButton->OnClick, data.ViewButtonAction);
        reveal_ = StartRoutine(Open(data.RewardChest.Items));
    }
}

void View::MakeChest() {
    chestObject = platform::Copy(chestPrefab, chestParent);
    chestObject->SetActive(true);
}

// All is made before the lid opens: large pictures take a moment.
zub::Routine View::Open(Items items) {
    while (!isArtReady_) co_await zub::NextFrame();
    std::vector<Won> things;
    for (const ArenaRewardItem& item : items) {
        try {
            const auto thing = rewardItemsFabric->InstansiateRewardItem(RewardItemModel::Of(item));
            if (thing) things.push_back({item.ItemType, thing});
        } catch (const std::exception&) {
            zub::ZubLogger::LogException(std::current_exception()); // the others are shown all the same
        }
    }
    setAction(skipAnimBtn, [this] { SkipChestAnim(); });
    chestObject->Need<platform::Animator>().SetTrigger("ShouldOpen");
    AnimateRewards(std::move(things));
}

void View::AnimateRewards(std::vector<Won> things) {
    if (things.empty()) return EndReveal();
    // More than three come in turns; a portrait among them comes first and alone.
    auto first = things.begin();
    auto end = first + static_cast<std::ptrdiff_t>(std::min(things.size(), RewardSlots::Count));
    const auto portrait = std::ranges::find(things, ArenaRewardType::Avatar, &Won::Type);
    if (things.size() > RewardSlots::Count && portrait != things.end()) {
        first = portrait;
        end = first + 1;
    }
    const RewardSlots::Things before = std::exchange(shown_, {});
    for (auto won = first; won != end; ++won) shown_.push_back(won->Thing);
    things.erase(first, end);
    const auto goOn = [this, things = std::move(things)] { AnimateRewards(things); };
    if (before.empty()) return slots->Show(shown_, scaleOfThings, goOn);
    slots->Replace(before, shown_, scaleOfThings, goOn);
}

void View::EndReveal() {
    skipAnimBtn->Owner().SetActive(false);
    for (const auto& thing : shown_) thing->Animate({});
    redeemButton->Owner().SetActive(true);
}

void View::SkipChestAnim() {
    if (chestObject) chestObject->Need<platform::Animator>().PlayFrom("ChestOpening", 1);
    skipAnimBtn->Owner().SetActive(false);
}

} // namespace quelt

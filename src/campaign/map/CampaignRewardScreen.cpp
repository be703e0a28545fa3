#include "campaign/map/CampaignRewardScreen.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/drawing/Texture.h"
#include "platform/ui/RawImage.h"
#include "screens/rewards/ChestRewardController.h"
#include "screens/rewards/RewardAnimations.h"
#include "shell/bundles/AssetBundle.h"
#include "shell/bundles/BundlesFactory.h"
#include "shell/nav/Nav2Screen.h"

#include <array>

namespace quelt {

using platform::Handle;
using platform::Object;
using platform::Required;
using zub::Field;
using This = CampaignRewardScreen;

namespace {

const zub::Member members[] = {
    Required(Field<&This::cardPrefab>("cardPrefab")),
    Required(Field<&This::centerReward>("centerReward")),
    Required(Field<&This::rewardTweeners>("rewardTweeners")),
    Required(Field<&This::continueBtn>("continueBtn")),
    Required(Field<&This::fpsCounter>("fpsCounter")),
    platform::Operation<&This::ShowSome>("ShowSome"),
    platform::Operation<&This::ToggleFps>("ToggleFps"),
};

constexpr double secondsBetween = 0.5;

// How many cards are shown in which way.
struct Arrangement {
    float Scale;
    // For each card the place to which it flies.
    std::vector<std::size_t> Places;
    // Where the first places then lie; empty leaves them where they are.
    std::vector<float> X;
};

const std::array<Arrangement, 5>& arrangements() {
    static const std::array<Arrangement, 5> all{{
        {5, {0}, {}},
        {4, {1, 2}, {}},
        {3, {0, 1, 2}, {}},
        {2.5f, {1, 2, 3, 4}, {0, 0.005f, -0.001f, 0.0185f, -0.015f}},
        {2, {1, 2, 3, 4, 0}, {0, 0.008f, -0.007f, 0.02f, -0.018f}},
    }};
    return all;
}
constexpr float height = 0.015f;

std::vector<ChestDropItem> rewardsOf(const std::vector<std::string>& cards) {
    std::vector<ChestDropItem> rewards(cards.size());
    for (std::size_t i = 0; i < cards.size(); ++i) {
        rewards[i].InventoryItemId = cards[i];
        rewards[i].Quantity = 1;
    }
    return rewards;
}

} // namespace

const zub::MemberTable This::Members{"CampaignRewardScreen", &Component::Members, members};

void This::ShowReward(Nav2Screen& screen, const std::vector<std::string>& cards, int screensToPop) {
    screen.NavManager->PopAndPushScreen("CampaignRewardScreen", screensToPop, [cards](Nav2Screen& opened) {
        const Handle<This> shown = opened.Owner().InChildren<This>();
        shown->LoadBundles([shown, cards] { shown->InstantiateRewards(rewardsOf(cards)); });
    });
}

void This::LoadBundles(std::function<void()> onEnd) {
    fpsCounter->SetActive(showFps);
    streamingAssetsCache = BundlesFactory::CreateStreamingAssetsCache(*this);
    // Without pictures, the player can still go on.
    StartRoutine(streamingAssetsCache->PreloadBundlesAsync(
        *this, std::move(onEnd), [this](const auto&...) { continueBtn->SetActive(true); },
        {"cardfaces256", "cardsfaces"}));
}

void This::InstantiateRewards(const std::vector<ChestDropItem>& rewards) {
    if (rewards.empty() || rewards.size() > arrangements().size()) return continueBtn->SetActive(true);
    const Arrangement& arrangement = arrangements()[rewards.size() - 1];
    for (const Handle<RewardTweener>& place : rewardTweeners)
        place->firstMoveDestination = centerReward->moveDestination;
    for (std::size_t i = 0; i < arrangement.X.size(); ++i)
        if (std::ranges::find(arrangement.Places, i) != arrangement.Places.end())
            rewardTweeners[i]->moveDestination->Place().SetLocalPosition({arrangement.X[i], height, 0});

    std::vector<std::function<void()>> flights;
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        const Handle<RewardTweener> place = rewardTweeners[arrangement.Places[i]];
        place->scaleMultiplier = arrangement.Scale;
        std::function<void()> onArrived;
        if (i + 1 == rewards.size()) onArrived = [this] { continueBtn->SetActive(true); };
        flights.push_back([this, place, card = InstantiateReward(rewards[i]), onArrived] {
            StartRoutine(place->AnimateRewardItem(card, onArrived));
        });
    }
    StartRoutine(AnimateRewards_Ie(std::move(flights)));
}

Handle<Object> This::InstantiateReward(const ChestDropItem& reward) {
    const Handle<Object> card = platform::Copy(cardPrefab, centerReward->Owner());
    card->InChildren<platform::RawImage>(platform::Search::All)->Texture =
        streamingAssetsCache->GetBundle("cardsfaces")->LoadAsset<platform::Texture>(reward.CardId());
    return card;
}

zub::Routine This::AnimateRewards_Ie(std::vector<std::function<void()>> flights) {
    for (const auto& flight : flights) {
        flight();
        co_await zub::Seconds(secondsBetween);
    }
}

void This::ToggleFps() {
    showFps = !showFps;
    fpsCounter->SetActive(showFps);
}

void This::MakeTest(int count) {
    LoadBundles([this, count] {
        InstantiateRewards(
            rewardsOf(std::vector<std::string>(static_cast<std::size_t>(count), "bellowing_minotaur")));
    });
}

} // namespace quelt

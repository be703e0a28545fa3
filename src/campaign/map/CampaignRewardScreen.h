#pragma once

#include "platform/core/scene/Component.h"
#include "shell/bundles/AssetBundleCache.h"

namespace quelt {

class ChestDropItem;
class Nav2Screen;
class RewardTweener;

// Up to five cards that a mission has brought fly out of the middle, one after the other.
class CampaignRewardScreen : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> cardPrefab;
    // Where all begin.
    platform::Handle<RewardTweener> centerReward;
    // Where they end. Their places are moved when there are four or five cards.
    std::vector<platform::Handle<RewardTweener>> rewardTweeners;
    platform::Handle<platform::Object> continueBtn;
    // For developers; seen on every reward from ToggleFps on.
    platform::Handle<platform::Object> fpsCounter;

    static void ShowReward(Nav2Screen& screen, const std::vector<std::string>& cards, int screensToPop);

    void InstantiateRewards(const std::vector<ChestDropItem>& rewards);
    // For developers: so many of one card.
    void MakeTest(int count);
    void ShowSome() { MakeTest(5); }
    void ToggleFps();

private:
    void LoadBundles(std::function<void()> onEnd);
    platform::Handle<platform::Object> InstantiateReward(const ChestDropItem& reward);
    zub::Routine AnimateRewards_Ie(std::vector<std::function<void()>> flights);

    static inline bool showFps = false;

    BundleCachePtr streamingAssetsCache;
};

} // namespace quelt

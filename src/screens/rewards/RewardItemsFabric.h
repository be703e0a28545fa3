#pragma once

#include "screens/rewards/CosmeticReward.h"
#include "screens/rewards/RewardAnimations.h"
#include "screens/rewards/RewardItemModel.h"
#include "shell/bundles/ImageCache.h"

namespace quelt {

// Makes the things that fly out of chests, from the templates "rewards/<type>".
class RewardItemsFabric : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Where they begin.
    platform::Handle<platform::Object> newInstanceRoot;

    // Ends when the cards' art is there or has failed: then cards are shown plain.
    zub::Routine Initialize();
    // The titles of portraits and playmats.
    void LoadCatalogues();
    // Hidden, since the lid is still shut. What cannot be made is told in the log; then there is none.
    platform::Handle<BaseRewardAnimation> InstansiateRewardItem(const RewardItemModel& model);
    const CosmeticReward* GetCosmeticItemById(const std::string& id, CosmeticsType type) const;

private:
    platform::Handle<BaseRewardAnimation> Make(const std::string& templateName, const RewardItemModel& model);
    void Dress(platform::Object& thing, const RewardItemModel& model);
    void ShowCard(platform::Object& thing, const RewardItemModel& model);
    void ShowCosmetic(platform::Object& thing, const std::string& id, CosmeticsType type);

    std::vector<CosmeticReward> avatars, playmats;
    ImageCachePtr imageCache;
};

} // namespace quelt

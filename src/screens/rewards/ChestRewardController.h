#pragma once

#include "cards/ItemRarity.h"
#include "platform/core/scene/Component.h"

#include <nlohmann/json_fwd.hpp>

namespace platform {
class Button;
}

namespace quelt {

class Nav2Screen;
class RewardTweener;
class WwwCall;
class WwwCallPopupV2;

// One thing that lies in a chest.
class ChestDropItem : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // A path that ends in the card's id, or "goldx1" for gold.
    std::string InventoryItemId;
    int Quantity = 0;
    ItemRarity Rarity = ItemRarity::common;

    bool IsGold() const;
    std::string CardId() const;
};

class ChestData : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string ChestId;
    std::vector<ChestDropItem> DropItems;
    // Of this kind, this one included.
    int ChestsOfTypeLeft = 0;
};

// Shows what lies in one chest, keeps it, and leads to the next one of its kind.
class ChestRewardController : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Nav2Screen> screen;
    platform::Handle<WwwCall> redeemCall;
    platform::Handle<WwwCallPopupV2> wwwPopup;
    platform::Handle<platform::Button> nextChestButton;
    platform::Handle<platform::Object> cardPrefab, goldPrefab;
    platform::Handle<RewardTweener> centerReward, leftReward, rightReward;
    // For developers; seen on every chest from ToggleFps on.
    platform::Handle<platform::Object> fpsCounter;

    static void ShowReward(Nav2Screen& screen, const nlohmann::ordered_json& chestData, int screensToPop);
    static void ShowReward(Nav2Screen& screen, ChestData chestData, int screensToPop);
    static ChestData ParseChestData(const nlohmann::ordered_json& rowData);

    // For developers: a chest with this card, and sometimes gold.
    void DebugChestAnimation(const std::string& card);
    void ShowSome() { DebugChestAnimation(""); }
    void ToggleFps();

private:
    void Show(ChestData chest);
    void RedeemCall();
    void RedeemCallback(const nlohmann::ordered_json& reply);
    void InstantiateRewards(const std::vector<ChestDropItem>& rewards);
    platform::Handle<platform::Object> InstantiateReward(const ChestDropItem& item, platform::Object& target);

    static inline bool showFps = false;

    ChestData _chest;
};

} // namespace quelt

#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/Sprite.h"

#include <string>
#include <vector>

namespace quelt {

struct AlignedSprite : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string alignment;
    platform::SpritePtr sprite;
};

struct RaritySprite : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string rarity;
    std::string expansion;
    platform::SpritePtr sprite;
};

// The pictures from which card faces are put together.
class CardConstructorResources : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using Sprite = platform::SpritePtr;

    std::vector<AlignedSprite> frames, factionIcons;
    std::vector<RaritySprite> gems;
    // In use now: from one of the two sets below.
    Sprite goldCoin, silverCoin;
    Sprite originalGoldCoinSprite, originalSilverCoinSprite;
    Sprite blankGoldCoinSprite, blankSilverCoinSprite;
    Sprite fastDragon, slowDragon;

    // Unknown alignments get the look of "good", with a warning.
    Sprite GetFrame(const std::string& alignment) const;
    Sprite GetAlignmentIcon(const std::string& alignment) const;
    // Null when there is none.
    Sprite GetGemIcon(const std::string& rarity, const std::string& expansion) const;
    Sprite GetCostIcon(bool isGold) const { return isGold ? goldCoin : silverCoin; }
    Sprite GetDragon(bool isAmbushOrEvent) const { return isAmbushOrEvent ? fastDragon : slowDragon; }
    // Coins with a number, or without.
    void ChangeCostSprites(bool isBlank);
    static std::string CorrectAlignment(const std::string& alignment);

protected:
    void OnWake() override { ChangeCostSprites(false); }
};

} // namespace quelt

#pragma once

#include "campaign/tutorial/view/BbUiAnimation.h"
#include "platform/core/scene/Component.h"
#include "shell/bundles/ImageCache.h"
#include "uikit/anim/IZubAnim.h"

namespace platform {
class SpriteRenderer;
}

namespace quelt {

class CardLook;
class FilledTextEffect;
class TextMeshValueManagerUI;

struct CardIndicatorDetails : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    CardIndicatorType type = CardIndicatorType::Sleep;
    platform::Handle<platform::Object> prefab;
};

struct TutorialEffectDetails : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    BbTutorialEffect effect = BbTutorialEffect::Damage;
    platform::Handle<platform::Object> prefab;
};

// A card that no game stands behind. It looks like those of games, and shows the marks that it is given.
class BattleboardCard : public platform::Component, public IBbCard {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using Badge = platform::Handle<TextMeshValueManagerUI>;

    platform::Handle<CardLook> look;
    // Turns with the card and carries its marks.
    platform::Handle<platform::Object> CardGo;
    platform::Handle<platform::SpriteRenderer> highlight;
    platform::Handle<HighlightColorDict> highlightColors;
    Badge offense, defense, damage, goldCost, silverCost;
    platform::Handle<platform::Object> deploying; // a template, as those of the next two
    std::vector<CardIndicatorDetails> indicators;
    std::vector<TutorialEffectDetails> tutorialEffects;

    // Where it was last put.
    BbScroller ScrollerField = BbScroller::Null;
    BbScroller Scroller() const override { return ScrollerField; }
    const std::string& StringId() const override { return stringId_; }
    const std::string& ViewId() const override;

    // Without pictures it stays blank. Cards without costs show none.
    void Setup(std::string stringId, const ImageCachePtr& images, std::optional<int> cost);
    AnimPtr SetRotation(BbCardRotation rotation);
    void SetHighlight(BbCardHighlight kind);
    // 0 hides the damage.
    void SetDamage(int value);
    void SetProperties(const std::vector<CardPropertyType>& properties);

    // Marks for one step.
    void AddIndicator(CardIndicatorType type);
    void CleanIndicators();
    bool HasIndicators() const { return !shownIndicators_.empty(); }

    // Counters.
    AnimPtr DisplayTutorialEffect(const BbTutorialCardSettings& settings);
    void HideTutorialEffects();

private:
    using Things = std::vector<platform::Handle<platform::Object>>;

    std::string stringId_;
    platform::Handle<platform::Object> shownProperty_;
    Things shownIndicators_;
    std::map<BbTutorialEffect, platform::Handle<FilledTextEffect>> shownEffects_;
};

} // namespace quelt

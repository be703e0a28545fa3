#include "campaign/tutorial/board/BattleboardCard.h"

#include "board/cards/CardLook.h"
#include "campaign/tutorial/board/FilledTextEffect.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/world/SpriteRenderer.h"
#include "shell/widgets/TextMeshValueManager.h"
#include "uikit/anim/Animations.h"
#include "uikit/anim/WaitAnims.h"

#include <algorithm>

namespace quelt {

using namespace platform;
using QueltServerCore::CardPosition;
using zub::Field;

namespace {

using This = BattleboardCard;

constexpr float TurnSeconds = 0.5f;

const zub::Member indicatorMembers[] = {Field<&CardIndicatorDetails::type>("type"),
                                        Field<&CardIndicatorDetails::prefab>("prefab")};
const zub::Member effectMembers[] = {Field<&TutorialEffectDetails::effect>("effect"),
                                     Field<&TutorialEffectDetails::prefab>("prefab")};
const zub::Member members[] = {
    Required(Field<&This::look>("look")),
    Required(Field<&This::CardGo>("CardGo")),
    Required(Field<&This::highlight>("highlight")),
    Required(Field<&This::highlightColors>("highlightColors")),
    Required(Field<&This::offense>("offense")),
    Required(Field<&This::defense>("defense")),
    Required(Field<&This::damage>("damage")),
    Required(Field<&This::goldCost>("goldCost")),
    Required(Field<&This::silverCost>("silverCost")),
    Required(Field<&This::deploying>("deploying")),
    Field<&This::indicators>("indicators"),
    Field<&This::tutorialEffects>("tutorialEffects"),
};

CardPosition positionOf(BbCardRotation rotation) {
    return rotation == BbCardRotation::Expended  ? CardPosition::Expended
           : rotation == BbCardRotation::Flipped ? CardPosition::Flipped
                                                 : CardPosition::Prepared;
}

} // namespace

const zub::MemberTable CardIndicatorDetails::Members{"CardIndicatorDetails", nullptr, indicatorMembers};
const zub::MemberTable TutorialEffectDetails::Members{"TutorialEffectDetails", nullptr, effectMembers};
const zub::MemberTable This::Members{"BattleboardCard", &Component::Members, members};

const std::string& This::ViewId() const {
    return Owner().Name();
}

void This::Setup(std::string stringId, const ImageCachePtr& images, std::optional<int> cost) {
    stringId_ = std::move(stringId);
    look->writing->SetActive(true);
    // The whole face, where the card is large enough to be read.
    look->ShowFace(images, stringId_, false, true);
    if (cost) (*cost < 1 ? silverCost : goldCost)->Show(std::to_string(*cost));
}

AnimPtr This::SetRotation(BbCardRotation rotation) {
    const auto turn = [self = Handle<This>(this), rotation] {
        if (!self) return;
        CardLook& card = *self->look;
        // Who lies on his side already turns over to the other one.
        if (rotation == BbCardRotation::Expended && card.Angle() != 0)
            Animate(Change(card, &CardLook::Angle, &CardLook::SetAngle, -90.f), TurnSeconds);
        else
            card.TurnTo(positionOf(rotation), TurnSeconds);
    };
    return Animations::Concat(Animations::Action(turn), std::make_shared<SleepAnim>(TurnSeconds));
}

void This::SetHighlight(BbCardHighlight kind) {
    highlight->SetColor((*highlightColors)[kind]);
    highlight->Owner().SetActive(kind != BbCardHighlight::None);
}

void This::SetDamage(int value) {
    value > 0 ? damage->Show(std::to_string(value)) : damage->Hide();
}

void This::SetProperties(const std::vector<CardPropertyType>& properties) {
    const bool isDeploying = std::ranges::count(properties, CardPropertyType::Deploy) > 0;
    if (isDeploying && !shownProperty_) shownProperty_ = Copy(deploying, CardGo);
    if (!isDeploying && shownProperty_) shownProperty_->Destroy();
}

void This::AddIndicator(CardIndicatorType type) {
    const auto found = std::ranges::find(indicators, type, &CardIndicatorDetails::type);
    if (found == indicators.end())
        throw zub::KeyNotFoundError(zub::Format("There is no implementation for {0}", zub::ToText(type)));
    shownIndicators_.push_back(Copy(found->prefab, CardGo));
}

void This::CleanIndicators() {
    for (const Handle<Object>& indicator : std::exchange(shownIndicators_, {})) indicator->Destroy();
}

AnimPtr This::DisplayTutorialEffect(const BbTutorialCardSettings& settings) {
    Handle<FilledTextEffect>& shown = shownEffects_[settings.TutorialEffect];
    if (shown) return shown->UpdateProgress(settings.CurrentValue, settings.MaxValue);
    const auto found =
        std::ranges::find(tutorialEffects, settings.TutorialEffect, &TutorialEffectDetails::effect);
    if (found == tutorialEffects.end())
        throw zub::KeyNotFoundError(
            zub::Format("There is no counter for {0}", static_cast<int>(settings.TutorialEffect)));
    shown = Copy(found->prefab, look->writing)->Get<FilledTextEffect>();
    return shown->Initialize(settings.CurrentValue, settings.MaxValue);
}

void This::HideTutorialEffects() {
    for (const auto& [kind, effect] : std::exchange(shownEffects_, {}))
        if (effect) effect->Owner().Destroy();
}

} // namespace quelt

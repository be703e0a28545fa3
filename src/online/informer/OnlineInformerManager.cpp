#include "online/informer/OnlineInformerManager.h"

#include "foundation/ZubRandom.h"
#include "online/queue/PlayOnlineNewGameManager.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/scene/Transform.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Toggle.h"

#include <cmath>

using platform::Animate;
using platform::CanvasGroup;
using platform::Color;
using platform::Graphic;
using platform::Operation;
using platform::Required;
using zub::Field;

namespace quelt {

using This = OnlineInformerManager;

namespace {

const zub::Member members[] = {
    Required(Field<&This::counterText>("counterText")),
    Required(Field<&This::activeCircle>("activeCircle")),
    Required(Field<&This::icon>("icon")),
    Required(Field<&This::canvasGroup>("canvasGroup")),
    Required(Field<&This::mainPopup>("mainPopup")),
    Required(Field<&This::helpPopup>("helpPopup")),
    Required(Field<&This::hideDuringGameplayCheckbox>("hideDuringGameplayCheckbox")),
    Operation<&This::OnInformerClick>("OnInformerClick"),
    Operation<&This::OnHelpButtonClick>("OnHelpButtonClick"),
    Operation<&This::CloseHelpPopup>("CloseHelpPopup"),
    Operation<&This::ClosePopups>("ClosePopups"),
    Operation<&This::PlayOnlineClick>("PlayOnlineClick"),
    Operation<&This::OnEnableCheckboxClick>("OnEnableCheckboxClick"),
};

constexpr int matchingPasses = 10;

float randomUpTo(float most) {
    static zub::ZubRandom random;
    return most * random.Rangef();
}

Color randomColor() {
    return {randomUpTo(0.8f), randomUpTo(0.8f), randomUpTo(0.8f), 1};
}

} // namespace

const zub::MemberTable This::Members{"OnlineInformerManager", &Component::Members, members};

void This::UpdateStatus(int playersOnline, bool matchingNow) {
    _playersOnline = playersOnline;
    _isMatchingNow = matchingNow;
    if (const platform::Handle<This> badge = platform::Find<This>())
        badge->Schedule<&This::UpdateVisualStatus>(1);
}

void This::OnWake() {
    hideDuringGameplayCheckbox->SetOnQuietly(!OnlineInformerSettings::EnableInBattleboard.Value());
}

void This::OnStart() {
    Schedule<&This::UpdateVisualStatus>(1);
}

void This::UpdateVisualStatus() {
    if (_playersOnline == -1) return;
    if (canvasGroup->Alpha() == 0)
        Animate(platform::Change(*canvasGroup, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 1.f), 1);
    const std::string number = std::to_string(_playersOnline);
    if (counterText->Text() != number)
        Animate(platform::PunchScale(counterText->Owner(), {1.05f, 1.05f, 1}, 5), 0.5);
    counterText->SetText(number);
    FlipIcon();
    if (matching_.IsDone() && _isMatchingNow) matching_ = StartRoutine(ShowMatching());
}

void This::FlipIcon() {
    icon->Place().SetLocalScale(platform::Vector3{-1, 1, 1});
    Schedule(0.3, [this] { icon->Place().SetLocalScale(platform::Vector3{1, 1, 1}); });
}

// Three steps of half a second in each pass.
zub::Routine This::ShowMatching() {
    _isMatchingNow = false;
    activeCircle->SetEnabled(true);
    for (int pass = 0; pass < matchingPasses; ++pass) {
        const float degrees = 100 + std::floor(randomUpTo(299));
        Animate(platform::TurnBy(activeCircle->Owner(), {0, 0, degrees}), 1.5);
        Glow(0.1f, randomColor());
        co_await zub::Seconds(0.5);
        Glow(0.1f + randomUpTo(0.4f), randomColor());
        co_await zub::Seconds(0.5);
        Glow(0.5f, platform::Black);
        co_await zub::Seconds(0.5);
    }
    activeCircle->SetEnabled(false);
}

void This::Glow(float alpha, Color tint) {
    const Color circle = activeCircle->Color().WithAlpha(alpha);
    Animate(platform::Change<Graphic>(*activeCircle, &Graphic::Color, &Graphic::SetColor, circle), 0.5);
    Animate(platform::Change<Graphic>(*icon, &Graphic::Color, &Graphic::SetColor, tint), 0.5);
}

void This::OnInformerClick() {
    if (mainPopup->IsActiveSelf() || helpPopup->IsActiveSelf()) return ClosePopups();
    CloseHelpPopup();
}

void This::OnHelpButtonClick() {
    mainPopup->SetActive(false);
    helpPopup->SetActive(true);
}

void This::CloseHelpPopup() {
    helpPopup->SetActive(false);
    mainPopup->SetActive(true);
}

void This::ClosePopups() {
    mainPopup->SetActive(false);
    helpPopup->SetActive(false);
    UpdateVisualStatus();
}

void This::PlayOnlineClick() {
    PlayOnlineNewGameManager::Open();
}

void This::OnEnableCheckboxClick(bool isHidden) {
    OnlineInformerSettings::EnableInBattleboard.SetValue(!isHidden);
}

} // namespace quelt

#include "shell/popups/HintPopup.h"

#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Input.h"
#include "platform/ui/TextMesh.h"

using platform::CanvasGroup;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&HintPopup::animationDuration>("animationDuration"),
    Required(Field<&HintPopup::originRoot>("originRoot")),
    Required(Field<&HintPopup::canvasGroup>("canvasGroup")),
    Required(Field<&HintPopup::tmp>("tmp")),
    Field<&HintPopup::defaultSecondsToClose>("defaultSecondsToClose"),
};

} // namespace

const zub::MemberTable HintPopup::Members{"HintPopup", &Component::Members, members};

void HintPopup::Show(platform::Object& sender, std::string message) {
    constexpr platform::Vector2 middle{0.5f, 0.5f};
    Show(sender, {std::move(message), middle, middle, middle});
}

void HintPopup::Show(platform::Object& sender, const HintPopupSettings& settings,
                     std::optional<float> secondsToClose) {
    originRoot->SetActive(true);
    Owner().SetActive(false);
    tmp->SetText(zub::ReplaceAll(settings.Message, "[NEWLINE]", "\n"));

    Owner().SetParent(sender);
    Box().SetAnchorMin(settings.Anchors);
    Box().SetAnchorMax(settings.Anchors);
    Box().SetPivot(settings.Pivot);
    Box().SetAnchoredPosition(settings.Offset);
    Owner().SetParent(originRoot);

    Owner().SetActive(true);
    CloseAfter(secondsToClose);
}

void HintPopup::CloseAfter(std::optional<float> seconds) {
    StopRoutine(closeCoroutine);
    closeCoroutine = StartRoutine(CloseRoutine(seconds.value_or(defaultSecondsToClose)));
}

zub::Routine HintPopup::CloseRoutine(float seconds) {
    co_await zub::Seconds(seconds);
    Owner().SetActive(false);
}

void HintPopup::OnEnabled() {
    const platform::Vector3 scale = Place().LocalScale();
    Place().SetLocalScale({scale.x, 0, scale.z});
    canvasGroup->SetAlpha(0);
    canvasTween =
        platform::Animate(platform::Change(*canvasGroup, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 1.f),
                          animationDuration, {.Ease = platform::Ease::InQuad});
    transformTween = platform::Animate(platform::ScaleAxis(Owner(), platform::Axis::Y, 1), animationDuration);
}

void HintPopup::OnFrame() {
    const platform::Input& input = platform::Input::Current();
    if (input.IsHeld(platform::PointerButton::Left) || input.TouchCount() > 0) Owner().SetActive(false);
}

void HintPopup::OnDisabled() {
    StopRoutine(closeCoroutine);
    canvasTween.Kill();
    transformTween.Kill();
}

} // namespace quelt

/*
 * Opens a bubble to the left or right of a target, with a short fade and stretch, and closes it at
 * the next press of the left pointer button. Show resets the bubble, places it and starts both
 * animations; OnFrame watches for the press. Both work on the same descriptionRt, whose active
 * state tells whether the bubble is open.
 */
#include "shell/popups/HelpDescription.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Input.h"
#include "platform/ui/TextMesh.h"
#include "platform/ui/UserInterface.h"
#include "platform/world/Camera.h"

using platform::CanvasGroup;
using platform::Ease;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

constexpr double openSeconds = 0.3;
// From the middle of the target, in its own units.
constexpr float distance = 40;

const zub::Member members[] = {
    Required(Field<&HelpDescription::text>("text")),
    Required(Field<&HelpDescription::descriptionRt>("descriptionRt")),
    Required(Field<&HelpDescription::descriptionCg>("descriptionCg")),
    Field<&HelpDescription::uiCamera>("uiCamera"),
};

} // namespace

const zub::MemberTable HelpDescription::Members{"HelpDescription", &Component::Members, members};

// Tweens of an earlier call are killed first, or they would go on changing the alpha and scale
// that are reset here.
void HelpDescription::Show(std::string descriptionText, platform::Object& target) {
    platform::Tweens::Kill(descriptionRt);
    platform::Tweens::Kill(descriptionCg);
    descriptionCg->SetAlpha(0);
    descriptionRt->Place().SetLocalScale({1, 0, 1});
    descriptionRt->SetActive(true);

    const platform::Vector3 place = target.Place().Position();
    const float middle = platform::UserInterface::Current().Screen().x / 2;
    // The bubble opens towards the middle of the screen. On a screen 1920 wide the middle is 960:
    // with no camera and a scale of 1, a target at x 300 gets its bubble at 340, one at 1500 at
    // 1460. With a camera, its screen position decides the side, but the shift is still added to
    // the target's own position.
    const bool isLeft = (uiCamera ? uiCamera->ToScreen(place).x : place.x) <= middle;
    const float shift = distance * target.Place().Scale().x;
    descriptionRt->Place().SetPosition(place + platform::Vector3{isLeft ? shift : -shift, 0, 0});

    platform::Animate(platform::Change(*descriptionCg, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 1.f),
                      openSeconds, {.Ease = Ease::InQuad});
    platform::Animate(platform::ScaleAxis(*descriptionRt, platform::Axis::Y, 1), openSeconds);
    text->SetText(std::move(descriptionText));
}

void HelpDescription::OnFrame() {
    if (descriptionRt->IsActiveSelf() && platform::Input::Current().WentDown(platform::PointerButton::Left))
        descriptionRt->SetActive(false);
}

} // namespace quelt

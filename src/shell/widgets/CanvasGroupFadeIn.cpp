/*
 * Fades a canvas group from nothing to full each time the component is enabled, and back to
 * nothing on request. Both ways go through fade, which stops the tween under way first, so that
 * two never pull at one alpha. The way out locks the group, and the lock is held until the
 * component is enabled again.
 */
#include "shell/widgets/CanvasGroupFadeIn.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/CanvasGroup.h"
#include "shell/nav/Nav2Manager.h"
#include "shell/nav/Nav2Screen.h"

using platform::CanvasGroup;
using platform::Ease;
using zub::Field;

namespace quelt {

namespace {

constexpr double inSeconds = 0.5;
constexpr double outSeconds = 0.25;

const zub::Member members[] = {
    platform::Required(Field<&CanvasGroupFadeIn::canvasGroup>("canvasGroup")),
    Field<&CanvasGroupFadeIn::screen>("screen"),
    platform::Operation<&CanvasGroupFadeIn::PushScreenWithFadeOut>("PushScreenWithFadeOut"),
};

void fade(CanvasGroup& group, float alpha, double seconds, platform::TweenOptions options) {
    // The way out may begin before the way in has ended.
    platform::Tweens::Kill(group);
    platform::Animate(platform::Change(group, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, alpha), seconds,
                      std::move(options));
}

} // namespace

const zub::MemberTable CanvasGroupFadeIn::Members{"CanvasGroupFadeIn", &Component::Members, members};

void CanvasGroupFadeIn::OnEnabled() {
    canvasGroup->SetAlpha(0);
    lock_ = {};
    fade(*canvasGroup, 1, inSeconds, {.Ease = Ease::InQuad});
}

void CanvasGroupFadeIn::FadeOut(std::function<void()> callback) {
    lock_ = canvasGroup->Lock();
    // Meanwhile a match may begin that takes the player to its board.
    fade(*canvasGroup, 0, outSeconds,
         {.OnEnd = [callback = std::move(callback), pushes = Nav2Manager::Instance()->Pushes()] {
             // The count of pushes was taken when the fade began. If it was 7 then and is 8 now,
             // another screen has come and the callback is dropped.
             if (Nav2Manager::Instance()->Pushes() == pushes) callback();
         }});
}

void CanvasGroupFadeIn::PushScreenWithFadeOut(std::string screenName) {
    // The handle and the name are captured by value, since this runs only after the fade.
    FadeOut([screen = screen, name = std::move(screenName)] { screen->PushScreen(name); });
}

} // namespace quelt

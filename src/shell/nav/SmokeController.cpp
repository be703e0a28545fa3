/*
 * Fades a backdrop by an animator on the way out and by the colour of a lamp on the way in. Both
 * routines wait a fixed time instead of asking whether the animation has ended. The tint of the
 * smoke runs apart from them.
 */
#include "shell/nav/SmokeController.h"

#include "platform/core/Quality.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"
#include "platform/world/Animator.h"
#include "platform/world/Light.h"
#include "platform/world/WorldRenderer.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&SmokeController::backdrop>("backdrop"),     Field<&SmokeController::animator>("animator"),
    Field<&SmokeController::pointLight>("pointLight"), Field<&SmokeController::lightColor>("lightColor"),
    Field<&SmokeController::effects>("effects"),
};

constexpr double tintSeconds = 5;

} // namespace

const zub::MemberTable SmokeController::Members{"SmokeController", &BackdropScreen::Members, members};

void SmokeController::OnStart() {
    // Empty entries are skipped; at level 0 the effects are switched off, from 1 on they are
    // shown.
    for (const auto& effect : effects)
        if (effect) effect->SetActive(platform::Quality::Level() > 0);
}

zub::Routine SmokeController::FadeOut(float fadeTime) {
    animator->SetEnabled(true);
    animator->SetTrigger("FadeOut");
    // Ends halfway: with a fadeTime of 0.5 whoever awaits this goes on after 0.25 seconds.
    co_await zub::Seconds(fadeTime * 0.5);
}

zub::Routine SmokeController::FadeIn(float fadeTime) {
    platform::Animate(platform::Change(
                          *pointLight, [](const platform::Light& light) { return light.Color; },
                          [](platform::Light& light, platform::Color color) { light.Color = color; },
                          lightColor),
                      fadeTime);
    // The tween runs by itself; this wait makes the routine last as long.
    co_await zub::Seconds(fadeTime);
}

// Returns at once, while the colour changes over tintSeconds.
void SmokeController::ApplySettings(platform::Color color) {
    platform::Animate(platform::Change(*backdrop, &platform::WorldRenderer::Color,
                                       &platform::WorldRenderer::SetColor, color),
                      tintSeconds);
}

} // namespace quelt

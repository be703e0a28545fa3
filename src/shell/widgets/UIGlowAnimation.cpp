/*
 * Fades two pictures between their opacities while the component is enabled. Enabling sets both to
 * their upper values and starts an endless routine; its handle is kept because disabling has to
 * stop it.
 */
#include "shell/widgets/UIGlowAnimation.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/Graphic.h"

using platform::Graphic;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&UIGlowAnimation::animationTime>("animationTime"),
    Field<&UIGlowAnimation::delayTime>("delayTime"),
    Required(Field<&UIGlowAnimation::image1>("image1")),
    Required(Field<&UIGlowAnimation::image2>("image2")),
    Field<&UIGlowAnimation::minFade1>("minFade1"),
    Field<&UIGlowAnimation::maxFade1>("maxFade1"),
    Field<&UIGlowAnimation::minFade2>("minFade2"),
    Field<&UIGlowAnimation::maxFade2>("maxFade2"),
};

} // namespace

const zub::MemberTable UIGlowAnimation::Members{"UIGlowAnimation", &Component::Members, members};

void UIGlowAnimation::OnEnabled() {
    // Zero seconds, so that the routine's first fade goes down from the top.
    Fade(maxFade1, maxFade2, 0);
    glow_ = StartRoutine(Glow());
}

zub::Routine UIGlowAnimation::Glow() {
    while (true) {
        Fade(minFade1, minFade2, animationTime);
        // Fade does not wait for its tweens, so this pause runs alongside them: with an
        // animationTime of 1 and a delayTime of 3 the pictures rest for about 2 seconds.
        co_await zub::Seconds(delayTime);
        Fade(maxFade1, maxFade2, animationTime);
        co_await zub::Seconds(delayTime);
    }
}

void UIGlowAnimation::Fade(float alpha1, float alpha2, float seconds) const {
    platform::Animate(platform::Change(*image1, &Graphic::Alpha, &Graphic::SetAlpha, alpha1), seconds);
    platform::Animate(platform::Change(*image2, &Graphic::Alpha, &Graphic::SetAlpha, alpha2), seconds);
}

} // namespace quelt

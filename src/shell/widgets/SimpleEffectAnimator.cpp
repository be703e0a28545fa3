/*
 * Starts a single tween along the local Y axis when the object starts, and lets the end of that
 * tween destroy the object.
 */
#include "shell/widgets/SimpleEffectAnimator.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&SimpleEffectAnimator::effectTime>("effectTime"),
    Field<&SimpleEffectAnimator::effectSize>("effectSize"),
};

} // namespace

const zub::MemberTable SimpleEffectAnimator::Members{"SimpleEffectAnimator", &Component::Members, members};

void SimpleEffectAnimator::OnStart() {
    // OutCirc moves fast at first and slows down towards effectSize.
    platform::Animate(platform::MoveLocalAxis(Owner(), platform::Axis::Y, effectSize), effectTime,
                      {.Ease = platform::Ease::OutCirc, .OnEnd = [this] { Owner().Destroy(); }});
}

} // namespace quelt

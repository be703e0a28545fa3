/*
 * Passes a bool or an int from a scene event on to the animator parameter that property names.
 * OnWake settles which animator that is, so it must have run before either setter is called: the
 * setters follow the handle without a check.
 */
#include "shell/widgets/AnimatorPropertyHelper.h"

#include "platform/core/scene/Object.h"
#include "platform/world/Animator.h"

using platform::Operation;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&AnimatorPropertyHelper::animator>("animator"),
    Field<&AnimatorPropertyHelper::property>("property"),
    Operation<&AnimatorPropertyHelper::SetBool>("SetBool"),
    Operation<&AnimatorPropertyHelper::SetInt>("SetInt"),
};

} // namespace

const zub::MemberTable AnimatorPropertyHelper::Members{"AnimatorPropertyHelper", &Component::Members,
                                                       members};

void AnimatorPropertyHelper::OnWake() {
    if (!animator) animator = Owner().Get<platform::Animator>();
}

void AnimatorPropertyHelper::SetBool(bool value) {
    animator->SetBool(property, value);
}

void AnimatorPropertyHelper::SetInt(int value) {
    animator->SetInteger(property, value);
}

} // namespace quelt

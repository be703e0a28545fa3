/*
 * Polls an animation controller and keeps the target object active just while nothing is
 * animating.
 */
#include "uikit/anim/DisableDuringAnimationScript.h"

#include "platform/core/scene/Object.h"
#include "uikit/anim/ZubAnimController.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    platform::Required(Field<&DisableDuringAnimationScript::animController>("animController")),
    platform::Required(Field<&DisableDuringAnimationScript::target>("target")),
};

} // namespace

const zub::MemberTable DisableDuringAnimationScript::Members{"DisableDuringAnimationScript",
                                                             &Component::Members, members};

// Writes the state on each call, so an active state set elsewhere lasts until the next one at
// most.
void DisableDuringAnimationScript::OnFrame() {
    target->SetActive(!animController->IsAnimating());
}

} // namespace quelt

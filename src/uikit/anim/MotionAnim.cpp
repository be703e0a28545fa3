#include "uikit/anim/MotionAnim.h"

#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "platform/ui/Pointer.h"

namespace quelt {

MotionAnim::MotionAnim(platform::Handle<platform::Object> target, float seconds, Length length)
    : target(target), duration(seconds) {
    if (seconds < 0 || (seconds == 0 && length == Length::Any))
        throw zub::ArgumentError(zub::Format("time = {0}", seconds));
}

void MotionAnim::Tick() {
    // The player moves what is in the player's hand.
    if (target && !platform::Pointer::Carries(*target)) Apply(Progress());
}

} // namespace quelt

#include "uikit/anim/MotionAnim.h"

#include "foundation/Errors.h"
#include "foundation/Format.h"

namespace quelt {

MotionAnim::MotionAnim(platform::Handle<platform::Object> target, float seconds, Length length)
    : target(target), duration(seconds) {
    if (seconds < 0 || (seconds == 0 && length == Length::Any))
        throw zub::ArgumentError(zub::Format("time = {0}", seconds));
}

void MotionAnim::Tick() {
    if (target) Apply(Progress());
}

} // namespace quelt

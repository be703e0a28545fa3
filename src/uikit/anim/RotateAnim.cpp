/*
 * Blends the target's local rotation from the one it has at Start to the destination, by the share
 * of the duration that has passed.
 */
#include "uikit/anim/RotateAnim.h"

#include "uikit/anim/ZubRotateAnim.h"

using platform::Handle;
using platform::Object;
using platform::Quaternion;

namespace quelt {

RotateAnim::RotateAnim(Handle<Object> target, Quaternion destination, float seconds)
    : MotionAnim(target, seconds, Length::Any), destination(destination) {}

void RotateAnim::Start() {
    mStartTime = AnimClock::Now();
    // Read here and not in the constructor, because animations queued before this one may still
    // turn the target.
    mStartPos = target->Place().LocalRotation();
}

void RotateAnim::Apply(float progress) {
    target->Place().SetLocalRotation(Lerp(mStartPos, destination, progress));
}

void RotateAnim::CreateDebug(Object& debugObject) {
    Handle<ZubRotateAnim> mirror = debugObject.Add<ZubRotateAnim>();
    mirror->targetRotation = destination.ToEuler();
    mirror->duration = duration;
    mirror->target = target;
}

} // namespace quelt

/*
 * Shifts the target's local position by a fixed offset, with a curve turning the share of time
 * into the share of the way.
 */
#include "uikit/anim/TranslateAnim.h"

#include "uikit/anim/ZubTranslateAnim.h"

using platform::Curve;
using platform::Handle;
using platform::Object;
using platform::Vector3;

namespace quelt {

TranslateAnim::TranslateAnim(Handle<Object> target, Vector3 translate, float seconds, Curve curve)
    : MotionAnim(target, seconds, Length::Any), translate(translate),
      curve(curve.IsEmpty() ? Curve::Linear(0, 0, 1, 1) : std::move(curve)) {}

void TranslateAnim::Start() {
    mStartTime = AnimClock::Now();
    mStartPos = target->Place().LocalPosition();
    // Fixed at the start, so two such moves in a row add up.
    mEndPos = mStartPos + translate;
}

void TranslateAnim::Apply(float progress) {
    // From x 2 by 4, a curve value of 0.25 gives x 3.
    target->Place().SetLocalPosition(Lerp(mStartPos, mEndPos, curve.At(progress)));
}

void TranslateAnim::CreateDebug(Object& debugObject) {
    Handle<ZubTranslateAnim> mirror = debugObject.Add<ZubTranslateAnim>();
    mirror->translateBy = translate;
    mirror->duration = duration;
}

} // namespace quelt

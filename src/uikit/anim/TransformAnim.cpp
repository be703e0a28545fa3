/*
 * Brings an object to a world place, as an animation that blends in its ticks or as a coroutine
 * that blends once a frame. Only the animation records the destination on the object.
 */
#include "uikit/anim/TransformAnim.h"

#include "uikit/anim/ZubTransformAnim.h"

using platform::Handle;
using platform::Object;

namespace quelt {

TransformAnim::TransformAnim(Handle<Object> target, const TransformStruct& destination, float seconds)
    : PlacingAnim(target, destination, seconds) {}

void TransformAnim::Start() {
    if (!target) return;
    if (duration != 0)
        Begin();
    else
        destination.SetUnlessHeld(*target);
    RecordDestination(*target, destination);
}

void TransformAnim::CreateDebug(Object& debugObject) {
    Show<ZubTransformAnim>(debugObject, destination, destination.position);
}

zub::Routine TransformAnim::BeginCoroutine(Handle<Object> target, TransformStruct destination,
                                           float seconds) {
    double start = AnimClock::Now();
    TransformStruct from(target->Place());
    // An object already within 0.01 skips the wait and is set at once.
    if (!from.IsAt(destination, 0.01f)) {
        for (float progress = 0; (progress = AnimClock::Progress(start, seconds)) < 1;) {
            TransformStruct::Lerp(from, destination, progress).SetUnlessHeld(*target);
            co_await zub::NextFrame();
            // The object may have gone while the routine was suspended.
            if (!target) co_return;
        }
    }
    destination.SetUnlessHeld(*target);
}

} // namespace quelt

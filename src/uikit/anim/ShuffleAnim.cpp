/*
 * Moves the target out to a random point and back, by running the same blend twice. The
 * constructor picks both places; IsEnded does the turn, so it changes state and must be asked
 * after each tick.
 */
#include "uikit/anim/ShuffleAnim.h"

#include "platform/core/scene/Random.h"
#include "uikit/anim/ZubShuffleAnim.h"

using platform::Handle;
using platform::Object;
using platform::Random;
using platform::Vector3;

namespace quelt {

namespace {

Vector3 randomOffset(Vector3 spread) {
    // One after the other: a constructor's arguments come in no fixed order.
    float x = Random::Range(-spread.x, spread.x);
    float y = Random::Range(-spread.y, spread.y);
    float z = Random::Range(-spread.z, spread.z);
    return {x, y, z};
}

} // namespace

ShuffleAnim::ShuffleAnim(Handle<Object> target, const TransformStruct& base, float seconds,
                         Vector3 baseSpread, Vector3 shuffleSpread)
    : PlacingAnim(target, base, seconds), basePosition(base.Translate(randomOffset(baseSpread))) {
    destination = basePosition.Translate(randomOffset(shuffleSpread));
}

void ShuffleAnim::Start() {
    if (!target) return;
    // Comes before Begin, which takes the target's current place as the start.
    basePosition.SetUnlessHeld(*target);
    Begin();
    RecordDestination(*target, destination);
}

bool ShuffleAnim::IsEnded() {
    if (duration == 0 || !target) return true;
    // Different positions mark the way out. With 0.2 seconds the turn comes at 0.2, progress
    // starts again at 0, and the end comes at 0.4.
    if (Progress() >= 1 && destination.position != basePosition.position) {
        mStartTime = AnimClock::Now();
        mStartPos = std::exchange(destination, basePosition);
        RecordDestination(*target, basePosition);
    }
    return Progress() >= 1;
}

void ShuffleAnim::CreateDebug(Object& debugObject) {
    Show<ZubShuffleAnim>(debugObject, basePosition, basePosition.position);
}

} // namespace quelt

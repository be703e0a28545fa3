/*
 * Moves the seen part of a card out along way_ and back again as progress runs from 0 to 1.
 */
#include "board/motions/LungeAnim.h"

#include "board/motions/SeenPart.h"

namespace quelt {

using namespace platform;

LungeAnim::LungeAnim(Object& card, Vector3 way, float seconds)
    : MotionAnim(SeenPart(card), seconds, Length::Any), way_(way) {}

void LungeAnim::Start() {
    mStartTime = AnimClock::Now();
}

void LungeAnim::Apply(float progress) {
    // Progress 0.2 gives a reach of 0.25, 0.4 the full 1, and 0.7 (back 0.5) gives 0.375.
    const float back = (progress - Impact) / (1 - Impact);
    const float reach =
        progress < Impact ? (progress / Impact) * (progress / Impact) : (1 - back) * (1 - back) * (1 + back);
    target->Place().SetLocalPosition(way_ * reach);
}

} // namespace quelt

/*
 * Keeps a row of arrow copies moving along two straight legs, from p1_ over the bend p2_ to p3_.
 * SetPoints fixes the points and the direction of each leg; OnFrame then works out how many arrows
 * fit, lets resize make or destroy copies, and places each by LerpPos and LerpRot. Both take t,
 * the part of the way covered, from 0 to 1.
 */
#include "uikit/input/ThreePointLine.h"

#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"

#include <cmath>

using platform::Quaternion;
using platform::Vector3;
using zub::Field;

namespace quelt {

namespace {

using This = ThreePointLine;

const zub::Member members[] = {
    platform::Required(Field<&This::arrowPrefab>("arrowPrefab")),
    Field<&This::travelTime>("travelTime"),
    Field<&This::arrowSpacing>("arrowSpacing"),
    Field<&This::midRotationStartT>("midRotationStartT"),
    Field<&This::midRotationEndT>("midRotationEndT"),
    Field<&This::p2Offset>("p2Offset"),
    platform::Operation<&This::Clear>("Clear"),
};

} // namespace

const zub::MemberTable ThreePointLine::Members{"ThreePointLine", &Component::Members, members};

// From (0,0,0) to (4,0,0) with an offset of (0,1,0) the bend lies at (2,1,0). The offset is read
// only here, so a change to it takes effect with the next call.
void ThreePointLine::SetPoints(Vector3 x1, Vector3 x2) {
    p1_ = x1;
    p2_ = (x1 + x2) / 2 + p2Offset;
    p3_ = x2;
    q1_ = Quaternion::Facing(p2_ - p1_);
    q2_ = Quaternion::Facing(p3_ - p2_);
}

// Each leg takes half of t whatever its length: 0.25 is the middle of the first, 0.75 the middle
// of the second.
Vector3 ThreePointLine::LerpPos(float t) const {
    return t < 0.5f ? Lerp(p1_, p2_, t * 2) : Lerp(p2_, p3_, (t - 0.5f) * 2);
}

// With the default bounds the fraction is 0 at t = 0.45, 0.5 at 0.5 and 1 at 0.55. The two bounds
// must differ, as their distance is the divisor.
Quaternion ThreePointLine::LerpRot(float t) const {
    return Lerp(q1_, q2_, (t - midRotationStartT) / (midRotationEndT - midRotationStartT));
}

// Works at the back only, so arrows that are still needed survive from frame to frame.
void ThreePointLine::resize(int n) {
    while (static_cast<int>(arrows_.size()) > n) {
        if (arrows_.back()) arrows_.back()->Destroy();
        arrows_.pop_back();
    }
    while (static_cast<int>(arrows_.size()) < n) arrows_.push_back(platform::Copy(arrowPrefab, Owner()));
}

void ThreePointLine::OnFrame() {
    // A leg without length has no direction to turn an arrow to; the arrows then stay as they are.
    if (IsNear(p1_, p2_) || IsNear(p2_, p3_)) return;
    const int n = std::max(2, static_cast<int>(std::nearbyint((p3_ - p1_).Length() / arrowSpacing)));
    resize(n);
    const float step = 1.0f / static_cast<float>(n);
    // The phase runs from 0 up to one step and starts again, when each arrow has reached the place
    // where the next one began, so the flow looks unbroken. With 8 arrows the step is 0.125; at
    // 1.1 seconds and a travel time of 2, 0.55 leaves a phase of 0.05.
    const float phase =
        static_cast<float>(std::fmod(zub::Clock::Current().Time() / travelTime, static_cast<double>(step)));
    for (int i = 0; i < n; ++i) {
        const float t = static_cast<float>(i) * step + phase;
        arrows_[static_cast<std::size_t>(i)]->Place().SetPosition(LerpPos(t));
        arrows_[static_cast<std::size_t>(i)]->Place().SetRotation(LerpRot(t));
    }
}

} // namespace quelt

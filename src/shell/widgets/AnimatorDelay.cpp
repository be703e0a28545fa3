#include "shell/widgets/AnimatorDelay.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/world/Animator.h"

using platform::Animator;
using zub::Field;

namespace quelt {

namespace {

constexpr platform::Vector3 outOfSight{0, 0, -2000};

const zub::Member members[] = {
    Field<&AnimatorDelay::minDelay>("minDelay"),
    Field<&AnimatorDelay::xFactor>("xFactor"),
    Field<&AnimatorDelay::yFactor>("yFactor"),
};

} // namespace

const zub::MemberTable AnimatorDelay::Members{"AnimatorDelay", &Component::Members, members};

void AnimatorDelay::OnWake() {
    Owner().Need<Animator>().SetEnabled(false);
    Place().Translate(outOfSight);
}

void AnimatorDelay::OnStart() {
    const platform::Vector3 place = Place().Position();
    const float delay = minDelay + place.x * xFactor + place.y * yFactor;
    zub::ZubLogger::Log("Starting {0} after {1} x={2} y={3}", Owner().Name(), delay, place.x, place.y);
    Schedule(delay, [animator = Owner().Get<Animator>()] {
        if (animator) animator->SetEnabled(true);
    });
}

} // namespace quelt

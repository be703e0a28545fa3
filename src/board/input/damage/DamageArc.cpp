/*
 * Builds a curved line out of copies of two templates, set along a quadratic curve between two
 * points. Draw removes nothing that it made before, so a second call on the same object would lay
 * another arc over the first.
 */
#include "board/input/damage/DamageArc.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"

#include <algorithm>
#include <cmath>
#include <numbers>

using platform::Vector3;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    platform::Required(Field<&DamageArc::dot>("dot")),
    platform::Required(Field<&DamageArc::tip>("tip")),
};

constexpr float Spacing = 0.11f;
// The longer the way, the higher it rises: arcs between two rows of cards lie above each other.
constexpr float Rise = 0.12f, HighestRise = 0.6f;

} // namespace

const zub::MemberTable DamageArc::Members{"DamageArc", &Component::Members, members};

void DamageArc::Draw(Vector3 from, Vector3 to) {
    const float length = (to - from).Length();
    // The curve passes halfway between the straight middle and this point, hence the factor 2. At
    // length 3 the point lies 0.72 up and the arc rises 0.36; from length 5 on the rise stays at
    // 0.6.
    const Vector3 bend = (from + to) / 2 + Vector3{0, 2 * std::min(Rise * length, HighestRise), 0};
    // At least 4 steps, so a length of 0 does not divide by zero below. Length 1 gives 9 steps,
    // that is 9 dots and the tip.
    const int steps = std::max(4, static_cast<int>(length / Spacing));
    for (int i = 0; i <= steps; ++i) {
        const float t = static_cast<float>(i) / static_cast<float>(steps);
        const Vector3 before = Lerp(from, bend, t), after = Lerp(bend, to, t), way = after - before;
        const platform::Handle<platform::Object> part = platform::Copy(i == steps ? tip : dot, Owner());
        part->Place().SetPosition(Lerp(before, after, t));
        // The way from one helper point to the other is the curve's direction here. A part that
        // points down needs 90 degrees to point right, where the angle of the way is 0.
        part->Place().SetLocalEuler({0, 0, std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float> + 90});
    }
}

} // namespace quelt

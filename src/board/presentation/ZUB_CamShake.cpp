/*
 * Shakes the main camera for a limited time. OnEnabled only leaves a request and takes the right
 * to shake from all others; the next OnFrame starts the routine, which runs until its time is up
 * or canUpdate is cleared.
 */
#include "board/presentation/ZUB_CamShake.h"

#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Random.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/world/Camera.h"

#include <algorithm>
#include <cmath>

using namespace platform;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&ZUB_CamShake::ShakeCurve>("ShakeCurve"),
    Field<&ZUB_CamShake::Duration>("Duration"),
    Field<&ZUB_CamShake::Speed>("Speed"),
    Field<&ZUB_CamShake::Magnitude>("Magnitude"),
    Field<&ZUB_CamShake::DistanceForce>("DistanceForce"),
    Field<&ZUB_CamShake::RotationDamper>("RotationDamper"),
    Field<&ZUB_CamShake::IsEnabled>("IsEnabled"),
};

// How far the camera is turned aside, from -1 to 1 and a little off the middle.
Vector3 swayAt(float point) {
    // Three different paths through the noise let the axes sway apart from each other.
    const float first = Noise(point, 0);
    const float second = Noise(point + 1000, point + 1000);
    const float third = Noise(0, point);
    return {2 * second - 1 + 0.5f, 2 * first - 1 + 0.3f, 2 * third - 1 + 0.3f};
}

// A quaternion and its negative are the same turn, hence the absolute value. Both must have length
// 1.
bool isSameTurn(Quaternion a, Quaternion b) {
    return std::abs(a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w) > 0.999999f;
}

} // namespace

const zub::MemberTable ZUB_CamShake::Members{"ZUB_CamShake", &Component::Members, members};

void ZUB_CamShake::OnEnabled() {
    isPlaying = true;
    for (const Handle<ZUB_CamShake>& other : FindAll<ZUB_CamShake>()) other->canUpdate = false;
    // Must follow the loop, which may clear this object's own flag as well.
    canUpdate = true;
}

void ZUB_CamShake::OnFrame() {
    if (!isPlaying || !IsEnabled) return;
    // One request starts one shake. While IsEnabled is false the request is kept and starts later.
    isPlaying = false;
    StopRoutine(shake_);
    shake_ = StartRoutine(Shake());
}

zub::Routine ZUB_CamShake::Shake() {
    const Handle<Camera> camera = Camera::Main();
    const Vector3 toSource = Place().Position() - camera->Place().Position();
    // With a DistanceForce of 100, a source 25 away gives 0.75, and one at 100 or more gives 0.
    const float nearness = 1 - std::clamp(toSource.Length() / DistanceForce, 0.f, 1.f);
    const float seed = Random::Range(-1000.f, 1000.f);
    Vector3 rest = camera->Place().Euler();
    Vector3 offset;
    float elapsed = 0;
    float swing = 0;
    while (elapsed < Duration && canUpdate) {
        const auto frameTime = static_cast<float>(zub::Clock::Current().FrameTime());
        elapsed += frameTime;
        const float share = elapsed / Duration;
        const float strength = ShakeCurve.At(share) * nearness;
        // Adds up strength and not plain time, so the swings grow slower as the curve falls.
        swing += strength * frameTime;
        const float wave = std::sin(swing * Speed) * strength * Magnitude;
        Transform& place = camera->Place();
        place.SetPosition(place.Position() - toSource.Normalized() * (frameTime * wave / 2));
        // Something else has turned the camera meanwhile.
        if (!isSameTurn(place.Rotation(), Quaternion::FromEuler(rest + offset))) rest = place.Euler();
        // Changed only after the comparison above, which needs the offset that was set in the last
        // frame.
        offset = swayAt(seed + share * Speed / 10) * (wave * RotationDamper);
        place.SetEuler(rest + offset);
        co_await zub::NextFrame();
    }
}

} // namespace quelt

/*
 * Plays a sound if there is one and runs a routine that puts the object at a random offset from
 * its resting place each frame until the time is over. StartCameraShake picks the duration and
 * returns without waiting for the end.
 */
#include "board/presentation/CameraShake.h"

#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Random.h"
#include "uikit/anim/ZubSound.h"

#include <algorithm>

using platform::Vector3;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&CameraShake::shakeDuration>("shakeDuration"),
    Field<&CameraShake::shakeDurationLong>("shakeDurationLong"),
    Field<&CameraShake::shakeTranslateMagnitude>("shakeTranslateMagnitude"),
    Field<&CameraShake::shakeTranslateMagnitudeMax>("shakeTranslateMagnitudeMax"),
    Field<&CameraShake::sound>("sound"),
    platform::Operation<&CameraShake::StartCameraShake>("StartCameraShake"),
};

float jitter() {
    return platform::Random::Range(-1.f, 1.f);
}

} // namespace

const zub::MemberTable CameraShake::Members{"CameraShake", &Component::Members, members};

void CameraShake::StartCameraShake(bool isLong) {
    if (sound) sound->Play();
    StartRoutine(Shake(isLong ? shakeDurationLong : shakeDuration));
}

zub::Routine CameraShake::Shake(float seconds) {
    const Vector3 rest = Place().Position();
    const double end = zub::Clock::Current().Time() + seconds;
    float elapsed = 0;
    while (zub::Clock::Current().Time() < end) {
        elapsed += static_cast<float>(zub::Clock::Current().FrameTime());
        // Zero for the first three quarters, then rising to 1: in a shake of 1 second it is 0.5 at
        // 0.875, which halves the offset. A maximum below 1 keeps some of the shaking to the end.
        const float calm = std::clamp(elapsed / seconds * 4 - 3, 0.f, shakeTranslateMagnitudeMax);
        const Vector3 offset{jitter(), jitter(), jitter()};
        // Measured from the resting place, so offsets do not add up.
        Place().SetPosition(rest + offset * (shakeTranslateMagnitude * (1 - calm)));
        co_await zub::NextFrame();
    }
    Place().SetPosition(rest);
}

} // namespace quelt

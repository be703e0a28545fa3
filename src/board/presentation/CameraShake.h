#pragma once

#include "foundation/Routine.h"
#include "platform/core/scene/Component.h"

namespace quelt {

class ZubSound;

// Shakes its object: at full strength at first, fading over the last quarter.
class CameraShake : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // In seconds.
    float shakeDuration = 1;
    float shakeDurationLong = 1.75f;
    float shakeTranslateMagnitude = 0.5f;
    float shakeTranslateMagnitudeMax = 1;
    // May be missing.
    platform::Handle<ZubSound> sound;

    // For those who wait for the end.
    float ShakeDuration() const { return shakeDuration; }
    float ShakeDurationLong() const { return shakeDurationLong; }
    void StartCameraShake(bool isLong);

private:
    zub::Routine Shake(float seconds);
};

} // namespace quelt

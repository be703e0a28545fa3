#pragma once

#include "foundation/Routine.h"
#include "platform/core/scene/Component.h"
#include "platform/core/scene/Curve.h"

namespace quelt {

// Lets the main camera rumble when its object is switched on, the more the nearer it is. Only one rumbles at
// a time: the newest. The camera stays where the rumble leaves it.
class ZUB_CamShake : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Strength over the share of the time.
    platform::Curve ShakeCurve = platform::Curve::EaseInOut(0, 1, 1, 0);
    float Duration = 2;
    float Speed = 22;
    float Magnitude = 1;
    // At this distance from the camera nothing is felt any more.
    float DistanceForce = 100;
    float RotationDamper = 2;
    bool IsEnabled = true;
    bool isPlaying = false;
    bool canUpdate = false;

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    zub::Routine Shake();

    zub::RoutineHandle shake_;
};

} // namespace quelt

#pragma once

#include "platform/core/scene/Component.h"

#include <vector>

namespace platform {
class AmbientLight;
class Light;
} // namespace platform

namespace quelt {

// How a light is at one time of the day.
struct ColorTimePoint : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    float time = 0;
    platform::Color color;
    float intensity = 1;
};

// Lights the board like a day: sun and moon turn about the table, and all light changes its colour. The time
// of day runs from 0 to 1, with the sun overhead at 0.5 and the moon at 0.
class SunSkySystem : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using Day = std::vector<ColorTimePoint>;
    struct Shine {
        platform::Color Color = platform::Black;
        float Intensity = 0;
    };

    float timeOfDay = 0;
    // In order of time.
    Day ambientLight, sunLight, moonLight;
    platform::Handle<platform::AmbientLight> ambient;
    platform::Handle<platform::Light> sun, moon;
    // Their heading about the vertical axis, in degrees.
    float sunYRotate = 0;

    // Between two points the light blends, also from the last one over midnight to the first.
    static Shine Lerp(float time, const Day& points);

protected:
    void OnFrame() override;

private:
    void LerpLight(platform::Light& light, const Day& points, float shift) const;

    float shownTime_ = -1;
};

// Lets the time of day run forward to a target, and stop there.
class SunSkyTimeStepper : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<SunSkySystem> skySystem;
    float timeStepPerSecond = 0.01f;
    // Below 0 when there is none.
    float TargetTime = -1;

protected:
    void OnFrame() override;
};

} // namespace quelt

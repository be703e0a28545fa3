/*
 * Turns a time of day into colour, strength and direction of the lights. The stepper writes
 * timeOfDay in the sky system, and the system's OnFrame notices the change, blends between the
 * neighbouring points of each list and hands the result to the lights.
 */
#include "board/presentation/SunSkySystem.h"

#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"
#include "platform/world/Light.h"

#include <cmath>

using namespace platform;
using zub::Field;

namespace quelt {

namespace {

const zub::Member pointMembers[] = {
    Field<&ColorTimePoint::time>("time"),
    Field<&ColorTimePoint::color>("color"),
    Field<&ColorTimePoint::intensity>("intensity"),
};

const zub::Member systemMembers[] = {
    Field<&SunSkySystem::timeOfDay>("timeOfDay"),       Field<&SunSkySystem::ambientLight>("ambientLight"),
    Field<&SunSkySystem::sunLight>("sunLight"),         Field<&SunSkySystem::moonLight>("moonLight"),
    Required(Field<&SunSkySystem::ambient>("ambient")), Required(Field<&SunSkySystem::sun>("sun")),
    Required(Field<&SunSkySystem::moon>("moon")),       Field<&SunSkySystem::sunYRotate>("sunYRotate"),
};

const zub::Member stepperMembers[] = {
    Required(Field<&SunSkyTimeStepper::skySystem>("skySystem")),
    Field<&SunSkyTimeStepper::timeStepPerSecond>("timeStepPerSecond"),
    Field<&SunSkyTimeStepper::TargetTime>("targetTime"),
};

SunSkySystem::Shine between(const ColorTimePoint& from, const ColorTimePoint& to, float share) {
    return {Blend(from.color, to.color, share), Blend(from.intensity, to.intensity, share)};
}

} // namespace

const zub::MemberTable ColorTimePoint::Members{"ColorTimePoint", nullptr, pointMembers};
const zub::MemberTable SunSkySystem::Members{"SunSkySystem", &Component::Members, systemMembers};
const zub::MemberTable SunSkyTimeStepper::Members{"SunSkyTimeStepper", &Component::Members, stepperMembers};

// An empty list gives black at no strength, and a single point holds for the whole day.
SunSkySystem::Shine SunSkySystem::Lerp(float time, const Day& points) {
    if (points.empty()) return {};
    if (points.size() == 1) return {points[0].color, points[0].intensity};
    for (std::size_t i = 0; i + 1 < points.size(); ++i) {
        const ColorTimePoint& from = points[i];
        const ColorTimePoint& to = points[i + 1];
        // The upper end is left out, so two points with the same time never match and never cause
        // a division by zero.
        if (from.time <= time && time < to.time)
            return between(from, to, (time - from.time) / (to.time - from.time));
    }
    const ColorTimePoint& last = points.back();
    const ColorTimePoint& first = points.front();
    // With the last point at 0.9 and the first at 0.1, a time of 0.05 lies 0.15 after the last in
    // a gap of 0.2, so the share is 0.75.
    const float sinceLast = time >= last.time ? time - last.time : 1 - last.time + time;
    return between(last, first, sinceLast / (1 - last.time + first.time));
}

void SunSkySystem::LerpLight(Light& light, const Day& points, float shift) const {
    // The sun's shift of -0.25 gives it (0.5 - 0.25) * 360 = 90 degrees at noon; the moon's 0.25
    // gives it 90 at midnight.
    light.Place().SetLocalEuler({(timeOfDay + shift) * 360, sunYRotate, 0});
    const Shine shine = Lerp(timeOfDay, points);
    light.Color = shine.Color;
    light.Intensity = shine.Intensity;
}

void SunSkySystem::OnFrame() {
    // New points or a new sunYRotate show only once the time changes too. The first frame gets
    // through because shownTime_ starts at -1.
    if (timeOfDay == shownTime_) return;
    shownTime_ = timeOfDay;
    const Shine sky = Lerp(timeOfDay, ambientLight);
    ambient->Color = sky.Color;
    ambient->Intensity = sky.Intensity;
    LerpLight(*sun, sunLight, -0.25f);
    LerpLight(*moon, moonLight, 0.25f);
}

void SunSkyTimeStepper::OnFrame() {
    if (TargetTime < 0) return;
    float& time = skySystem->timeOfDay;
    const float next = time + static_cast<float>(zub::Clock::Current().FrameTime()) * timeStepPerSecond;
    // Past midnight when the target lies there.
    const float goal = time > TargetTime ? TargetTime + 1 : TargetTime;
    // From 0.9 to a target of 0.2 the goal is 1.2. After the wrap the time is below the target,
    // and the goal is 0.2 again.
    const bool hasArrived = next >= goal;
    const float reached = hasArrived ? TargetTime : next;
    if (hasArrived) TargetTime = -1;
    // Keeps only the fraction: 1.05 becomes 0.05, and a target of 1 ends as 0.
    time = reached - std::floor(reached);
}

} // namespace quelt

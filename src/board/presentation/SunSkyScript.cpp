/*
 * Takes the settings of four reference lamps on waking and moves two visible lamps between them.
 * Step starts one Glide for each lamp and then flips isBottom, which therefore names the end that
 * the lamps were last sent to.
 */
#include "board/presentation/SunSkyScript.h"

#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"
#include "platform/world/Light.h"

using namespace platform;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&SunSkyScript::TopL1>("TopL1")),
    Required(Field<&SunSkyScript::TopL2>("TopL2")),
    Required(Field<&SunSkyScript::BottomL1>("BottomL1")),
    Required(Field<&SunSkyScript::BottomL2>("BottomL2")),
    Required(Field<&SunSkyScript::light1>("light1")),
    Required(Field<&SunSkyScript::light2>("light2")),
    Field<&SunSkyScript::animTime>("animTime"),
    Operation<&SunSkyScript::Step>("Step"),
};

} // namespace

const zub::MemberTable SunSkyScript::Members{"SunSkyScript", &Component::Members, members};

SunSkyScript::SaveLight::SaveLight(const Light& light)
    : position(light.Place().Position()), color(light.Color), range(light.Range), intensity(light.Intensity) {
}

void SunSkyScript::SaveLight::Apply(Light& light) const {
    light.Place().SetPosition(position);
    light.Color = color;
    light.Range = range;
    light.Intensity = intensity;
}

void SunSkyScript::OnWake() {
    // The settings are read here once; later changes to the reference lamps have no effect on the
    // glides.
    saveTop1 = SaveLight(*TopL1);
    saveTop2 = SaveLight(*TopL2);
    saveBottom1 = SaveLight(*BottomL1);
    saveBottom2 = SaveLight(*BottomL2);
    for (const Lamp& lamp : {light1, light2}) lamp->Owner().SetActive(true);
    for (const Lamp& lamp : {TopL1, TopL2, BottomL1, BottomL2}) lamp->Owner().SetActive(false);
    // Matches the initial isBottom of true, so that the first Step goes to the top.
    saveBottom1.Apply(*light1);
    saveBottom2.Apply(*light2);
}

void SunSkyScript::Step() {
    StartRoutine(Glide(light1, isBottom ? saveTop1 : saveBottom1));
    StartRoutine(Glide(light2, isBottom ? saveTop2 : saveBottom2));
    isBottom = !isBottom;
}

// Both parameters are taken by value, because the routine lives on over many frames after Step has
// returned.
zub::Routine SunSkyScript::Glide(Lamp light, SaveLight to) {
    // Starts from what the lamp shows now, not from a saved end.
    const SaveLight from(*light);
    const double start = zub::Clock::Current().Time();
    while (true) {
        const auto t = static_cast<float>((zub::Clock::Current().Time() - start) / animTime);
        if (t >= 1) break;
        SaveLight now;
        now.position = Lerp(from.position, to.position, t);
        now.color = Blend(from.color, to.color, t);
        now.range = Lerp(from.range, to.range, t);
        now.intensity = Lerp(from.intensity, to.intensity, t);
        now.Apply(*light);
        co_await zub::NextFrame();
    }
    // The loop ends without blending at t of 1 or more, so the exact end is set here.
    to.Apply(*light);
}

} // namespace quelt

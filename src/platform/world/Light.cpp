/*
 * Gathers the running lamps and the ambient light of the scene into a WorldLight, which holds
 * plain values and so stays as it was when Now was called.
 */
#include "platform/world/Light.h"

#include "platform/core/scene/SceneManager.h"

namespace platform {

namespace {

// Keeps what no lamp reaches from vanishing when a scene has lamps alone.
constexpr Color Dusk{0.2f, 0.2f, 0.25f, 1};

const zub::Member lightMembers[] = {zub::Field<&Light::Color>("color"),
                                    zub::Field<&Light::Intensity>("intensity"),
                                    zub::Field<&Light::Range>("range")};
const zub::Member ambientMembers[] = {zub::Field<&AmbientLight::Color>("color"),
                                      zub::Field<&AmbientLight::Intensity>("intensity")};

} // namespace

const zub::MemberTable Light::Members{"Light", &Component::Members, lightMembers};
const zub::MemberTable AmbientLight::Members{"AmbientLight", &Component::Members, ambientMembers};

WorldLight WorldLight::Now() {
    WorldLight light;
    for (const Handle<Light>& lamp : FindAll<Light>()) {
        if (!lamp->IsRunning()) continue;
        Transform& place = lamp->Place();
        light.lamps_.push_back(
            {place.Position(), place.Forward(), lamp->Color, lamp->Intensity, lamp->Range});
    }
    Handle<AmbientLight> ambient = Find<AmbientLight>();
    // An AmbientLight that is switched off counts as none. Then Dusk stands in if there are lamps;
    // with no lamps either, the white that WorldLight starts with stays, and pictures keep their
    // own colours.
    if (ambient && ambient->IsRunning()) {
        light.ambient_ = ambient->Color * ambient->Intensity;
    } else if (!light.lamps_.empty()) {
        light.ambient_ = Dusk;
    }
    return light;
}

} // namespace platform

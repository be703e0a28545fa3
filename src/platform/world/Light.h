#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"
#include "platform/drawing/Lighting.h"

#include <vector>

namespace platform {

// A lamp in the 3D world, at the place of its object. It shines on things with the shader "Standard".
class Light : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Color Color = White;
    float Intensity = 1;
    // How far it reaches; 0 for one like the sun, which shines on everything along its object's own +z.
    float Range = 10;
};

// The light that is everywhere, from no direction. Scenes without one are bright: things then look like their
// pictures, as long as there is no lamp either.
class AmbientLight : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Color Color = White;
    float Intensity = 1;
};

// All light of one frame.
class WorldLight {
public:
    // From all lamps that are switched on.
    static WorldLight Now();

    // How a white surface looks there; `normal` points away from it.
    Color At(Vector3 point, Vector3 normal) const { return LightAt(point, normal, ambient_, lamps_); }

private:
    Color ambient_ = White;
    std::vector<Lamp> lamps_;
};

} // namespace platform

#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/Geometry.h"

#include <span>

namespace platform {

// One lamp of the 3D world, as plain numbers.
struct Lamp {
    Vector3 Position;
    // Where the light goes. Only for lamps without a range: they are far away and shine on everything alike.
    Vector3 Direction{0, 0, 1};
    platform::Color Color = White;
    float Intensity = 1;
    // How far the light reaches; 0 for a lamp like the sun.
    float Range = 0;
};

// The colour in which a white surface at this place appears. `normal` points away from the surface.
Color LightAt(Vector3 point, Vector3 normal, Color ambient, std::span<const Lamp> lamps);

} // namespace platform

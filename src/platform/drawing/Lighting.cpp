#include "platform/drawing/Lighting.h"

#include <algorithm>

namespace platform {

namespace {

// How strongly a lamp lights the surface, 0 to its intensity.
float strength(const Lamp& lamp, Vector3 point, Vector3 normal) {
    if (lamp.Range <= 0) return lamp.Intensity * std::max(0.f, Dot(normal, -lamp.Direction.Normalized()));
    Vector3 way = lamp.Position - point;
    float distance = way.Length();
    if (distance >= lamp.Range) return 0;
    float fade = 1 - distance / lamp.Range;
    return lamp.Intensity * fade * fade * std::max(0.f, Dot(normal, way.Normalized()));
}

} // namespace

Color LightAt(Vector3 point, Vector3 normal, Color ambient, std::span<const Lamp> lamps) {
    Color sum = ambient;
    for (const Lamp& lamp : lamps) {
        Color light = lamp.Color * strength(lamp, point, normal);
        sum = {sum.r + light.r, sum.g + light.g, sum.b + light.b, 1};
    }
    return sum.WithAlpha(1);
}

} // namespace platform

#pragma once

#include "platform/core/scene/Geometry.h"

#include <optional>

// Changes to single components: `With(position, {}, 5)` is the same place at the height 5.
namespace platform::Vector3Extensions {

constexpr Vector3 With(Vector3 vector, std::optional<float> x, std::optional<float> y = {},
                       std::optional<float> z = {}) {
    return {x.value_or(vector.x), y.value_or(vector.y), z.value_or(vector.z)};
}
constexpr Vector2 With(Vector2 vector, std::optional<float> x, std::optional<float> y = {}) {
    return {x.value_or(vector.x), y.value_or(vector.y)};
}

constexpr Vector3 Increase(Vector3 vector, float x, float y, float z) {
    return vector + Vector3(x, y, z);
}

} // namespace platform::Vector3Extensions

#include "uikit/input/InfinitePlane.h"

#include "platform/core/scene/Object.h"
#include "platform/world/Camera.h"
#include "platform/world/Collider.h"
#include "platform/world/MeshRenderer.h"

using platform::Vector2;
using platform::Vector3;

namespace quelt {

const zub::MemberTable InfinitePlane::Members{"InfinitePlane", &Component::Members};

void InfinitePlane::OnWake() {
    const platform::Solid& mesh = Owner().Need<platform::MeshRenderer>().Shape();
    const auto corner = [&](int index) { return Place().ToWorld(mesh.VertexAt(index).Position); };
    point_ = corner(0);
    normal_ = Cross(corner(1) - point_, corner(2) - point_).Normalized();
}

std::optional<Vector3> InfinitePlane::Raycast(Vector2 screenPosition) const {
    return Raycast(screenPosition, *platform::Camera::Main());
}

std::optional<Vector3> InfinitePlane::Raycast(Vector2 screenPosition, const platform::Camera& camera) const {
    const auto hit = platform::HitPlane(camera.RayThrough(screenPosition), point_, normal_);
    return hit ? std::optional(hit->Point) : std::nullopt;
}

} // namespace quelt

/*
 * Finds the world point of a plane that lies under a screen point. Waking fixes the plane by a
 * point and a normal, and each query meets it with a ray from the camera. The plane does not
 * follow the object if that moves later.
 */
#include "uikit/input/InfinitePlane.h"

#include "platform/core/scene/Object.h"
#include "platform/world/Camera.h"
#include "platform/world/Collider.h"
#include "platform/world/MeshRenderer.h"

using platform::Vector2;
using platform::Vector3;

namespace quelt {

namespace {

std::optional<Vector3> pointSeen(const platform::Camera& camera, Vector2 screenPosition, Vector3 point,
                                 Vector3 normal) {
    const auto hit = platform::HitPlane(camera.RayThrough(screenPosition), point, normal);
    return hit ? std::optional(hit->Point) : std::nullopt;
}

} // namespace

const zub::MemberTable InfinitePlane::Members{"InfinitePlane", &Component::Members};

void InfinitePlane::OnWake() {
    const platform::Solid& mesh = Owner().Need<platform::MeshRenderer>().Shape();
    const auto corner = [&](int index) { return Place().ToWorld(mesh.VertexAt(index).Position); };
    point_ = corner(0);
    // The three corners must not lie in one line, or the cross product is zero and gives no
    // direction. Corners (0, 0, 0), (1, 0, 0) and (0, 1, 0) give the normal (0, 0, 1).
    normal_ = Cross(corner(1) - point_, corner(2) - point_).Normalized();
}

std::optional<Vector3> InfinitePlane::Raycast(Vector2 screenPosition) const {
    // The main camera is looked up at each call and must exist.
    return Raycast(screenPosition, *platform::Camera::Main());
}

std::optional<Vector3> InfinitePlane::Raycast(Vector2 screenPosition, const platform::Camera& camera) const {
    return pointSeen(camera, screenPosition, point_, normal_);
}

std::optional<Vector3> InfinitePlane::RaycastThrough(Vector3 point, Vector2 screenPosition) const {
    return pointSeen(*platform::Camera::Main(), screenPosition, point, normal_);
}

} // namespace quelt

/*
 * Works out on waking how far the camera must be for the span between two meshes to fit the
 * screen's width, and shifts it along z by the difference. This happens once, so a later change of
 * the screen's shape has no effect.
 */
#include "shell/device/CameraZoom.h"

#include "platform/core/scene/Object.h"
#include "platform/world/Camera.h"
#include "platform/world/MeshRenderer.h"

#include <cmath>
#include <numbers>

using platform::Required;
using platform::Vector3;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&CameraZoom::canZoomOut>("canZoomOut"),
    Required(Field<&CameraZoom::startLoc>("startLoc")),
    Required(Field<&CameraZoom::endLoc>("endLoc")),
    Field<&CameraZoom::paddingInOrvelUnits>("paddingInOrvelUnits"),
    Required(Field<&CameraZoom::camera>("camera")),
};

// The smallest and the largest x of a mesh in the world.
std::pair<float, float> widthOf(const platform::MeshRenderer& mesh) {
    const auto [low, high] = mesh.Shape().Bounds();
    float left = std::numeric_limits<float>::max(), right = -left;
    // Every corner of the box is tried, because a rotated mesh can have its extreme x at any of
    // them. Corner 5, binary 101, takes low x, high y and low z.
    for (int corner = 0; corner < 8; ++corner) {
        const Vector3 point(corner & 1 ? low.x : high.x, corner & 2 ? low.y : high.y,
                            corner & 4 ? low.z : high.z);
        const float x = mesh.Place().ToWorld(point).x;
        left = std::min(left, x);
        right = std::max(right, x);
    }
    return {left, right};
}

} // namespace

const zub::MemberTable CameraZoom::Members{"CameraZoom", &Component::Members, members};

void CameraZoom::OnWake() {
    // Half the view angle, turned from degrees into radians for tan.
    const float halfAngle = camera->FieldOfView() / 2 * std::numbers::pi_v<float> / 180;
    const float width =
        std::abs(widthOf(*endLoc).second - widthOf(*startLoc).first) + 2 * paddingInOrvelUnits;
    // A width of 16 at an aspect of 16:9 gives a half height of 4.5; with a view angle of 60
    // degrees the distance is about 7.8.
    const float halfHeight = width / platform::Camera::Aspect() / 2;
    const float distance = halfHeight / std::tan(halfAngle);
    float move = Distance(startLoc->Place().Position(), camera->Place().Position()) - distance;
    // A negative move would go backwards, so it becomes zero unless zooming out is allowed.
    if (!canZoomOut) move = std::max(0.f, move);
    camera->Place().Translate({0, 0, move});
}

} // namespace quelt

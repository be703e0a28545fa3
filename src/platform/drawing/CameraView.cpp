#include "platform/drawing/CameraView.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace platform {

namespace {

// Nothing on a screen stands nearer to the viewer.
constexpr float FlatDistance = 100'000;

} // namespace

CameraView CameraView::Flat(Vector2 screen) {
    CameraView view;
    view.screen_ = screen;
    view.position_ = {screen.x / 2, screen.y / 2, -FlatDistance};
    return view;
}

CameraView CameraView::Perspective(Vector2 screen, Vector3 position, Quaternion rotation, float verticalField,
                                   float nearest, float farthest) {
    CameraView view;
    view.screen_ = screen;
    view.isFlat_ = false;
    view.position_ = position;
    view.rotation_ = rotation;
    view.depthAxis_ = rotation * Vector3(0, 0, 1);
    view.toCamera_ = Affine::Of(position, rotation, {1, 1, 1}).Inverse();
    view.halfHeight_ = std::tan(verticalField * std::numbers::pi_v<float> / 360);
    view.nearest_ = nearest;
    view.farthest_ = farthest;
    return view;
}

Vector4 CameraView::Project(Vector3 world) const {
    if (isFlat_) return {world.x * 2 / screen_.x - 1, world.y * 2 / screen_.y - 1, 0, 1};
    Vector3 seen = toCamera_.Point(world);
    float aspect = screen_.x / screen_.y;
    float depth = ((farthest_ + nearest_) * seen.z - 2 * farthest_ * nearest_) / (farthest_ - nearest_);
    return {seen.x / (halfHeight_ * aspect), seen.y / halfHeight_, depth, seen.z};
}

Vector3 CameraView::ToScreen(Vector3 world) const {
    Vector4 point = Project(world);
    if (isFlat_) return world;
    // A point behind the camera has no place on the screen; z tells so.
    float w = std::abs(point.w) < 1e-6f ? 1e-6f : point.w;
    return {(point.x / w + 1) / 2 * screen_.x, (point.y / w + 1) / 2 * screen_.y, point.w};
}

Ray CameraView::Through(Vector2 screenPoint) const {
    if (isFlat_) return {Vector3(screenPoint.x, screenPoint.y, -FlatDistance), {0, 0, 1}};
    float x = screenPoint.x * 2 / screen_.x - 1;
    float y = screenPoint.y * 2 / screen_.y - 1;
    Vector3 direction{x * halfHeight_ * screen_.x / screen_.y, y * halfHeight_, 1};
    return {position_, (rotation_ * direction).Normalized()};
}

float CameraView::PixelsPerUnit(Vector3 world) const {
    if (isFlat_) return 1;
    float distance = std::max(nearest_, toCamera_.Point(world).z);
    return screen_.y / (2 * halfHeight_ * distance);
}

float CameraView::Depth(Vector3 world) const {
    return Dot(world - position_, depthAxis_);
}

} // namespace platform

/*
 * Moves an object with the pointer in the plane of a canvas and keeps it on the screen.
 * OnBeginDrag stores the grip and the limits that OnDrag then applies, so a drag has to begin
 * before it moves anything. Both turn screen points into canvas points through PointOnCanvas.
 */
#include "shell/popups/PopupDraggable.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/UserInterface.h"
#include "platform/world/Camera.h"

#include <algorithm>
#include <cmath>

using platform::Required;
using platform::Vector2;
using platform::Vector3;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&PopupDraggable::_dragTarget>("_dragTarget")),
    Required(Field<&PopupDraggable::_mainCanvas>("_mainCanvas")),
    Field<&PopupDraggable::_camera>("_camera"),
};

// The lower end wins for what is larger than the screen.
float within(float value, float lower, float upper) {
    // For example, within(12, 0, 10) is 10, while within(5, 8, 3), with its ends crossed, is 8.
    return std::max(lower, std::min(value, upper));
}

} // namespace

const zub::MemberTable PopupDraggable::Members{"PopupDraggable", &Component::Members, members};

std::optional<Vector3> PopupDraggable::PointOnCanvas(Vector2 screenPoint) const {
    const Vector2 screen = platform::UserInterface::Current().Screen();
    const platform::Ray ray =
        (_camera ? _camera->View(screen) : platform::CameraView::Flat(screen)).Through(screenPoint);
    const platform::Transform& canvas = _mainCanvas->Place();
    const float slope = platform::Dot(ray.Direction, canvas.Forward());
    // Here the ray runs along the plane, and the division below would have no usable result.
    if (std::abs(slope) < 1e-6f) return std::nullopt;
    // The quotient is the distance along the ray: from z -10 to a canvas at z 0, with both
    // directions (0, 0, 1), it is 10 / 1 = 10.
    return ray.At(platform::Dot(canvas.Position() - ray.Origin, canvas.Forward()) / slope);
}

void PopupDraggable::OnBeginDrag(platform::PointerRecord& record) {
    const platform::Transform& place = _dragTarget->Place();
    const Vector2 pivot = _dragTarget->Box().Pivot(), size = _dragTarget->Box().Size() * place.Scale().x;
    const Vector2 screen = platform::UserInterface::Current().Screen();
    // Keeps the grip, so the object does not jump to the pointer. Without a point on the canvas
    // the difference is zero.
    _difference = (PointOnCanvas(record.Position).value_or(place.Position()) - place.Position()).Flat();
    // The limits are for the pivot, not the edges: with canvas points at x 0 and 1000, a width of
    // 200 and a pivot of 0.5, it may go from 100 to 900.
    _boundsLower = PointOnCanvas({}).value_or(Vector3()) + size * pivot;
    _boundsUpper = PointOnCanvas(screen).value_or(Vector3()) - size * (Vector2{1, 1} - pivot);
}

void PopupDraggable::OnDrag(platform::PointerRecord& record) {
    const std::optional<Vector3> point = PointOnCanvas(record.Position);
    if (!point) return;
    _dragTarget->Place().SetPosition({within(point->x - _difference.x, _boundsLower.x, _boundsUpper.x),
                                      within(point->y - _difference.y, _boundsLower.y, _boundsUpper.y),
                                      _mainCanvas->Place().Position().z});
}

} // namespace quelt

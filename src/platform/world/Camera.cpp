/*
 * Turns an object's place and a few settings into a CameraView, for a picture of the shared screen
 * size or of any other size. View builds it anew on each call, so a moved object or a changed
 * field takes effect at once.
 */
#include "platform/world/Camera.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/drawing/DrawList.h"
#include "platform/drawing/Renderer.h"
#include "platform/world/World.h"

#include <algorithm>

namespace platform {

namespace {

constexpr std::string_view MainTag = "MainCamera";

// Shared by all cameras; this size holds until SetScreen is called.
Vector2 screen{1280, 720};

const zub::Member members[] = {Property<&Camera::FieldOfView, &Camera::SetFieldOfView>("fieldofview"),
                               zub::Field<&Camera::Layers>("layers"), zub::Field<&Camera::Order>("order"),
                               zub::Field<&Camera::Background>("background"),
                               zub::Field<&Camera::DepthAxis>("depthaxis")};

} // namespace

const zub::MemberTable Camera::Members{"Camera", &Component::Members, members};

Handle<Camera> Camera::Main() {
    Handle<Camera> first;
    // A running camera with the tag ends the search; an untagged one is only remembered, since a
    // tagged one may still follow.
    for (const Handle<Camera>& camera : FindAll<Camera>()) {
        if (!camera->IsRunning()) continue;
        if (camera->Owner().Tag() == MainTag) return camera;
        if (!first) first = camera;
    }
    return first;
}

void Camera::SetScreen(Vector2 pixels) {
    screen = pixels;
}

Vector2 Camera::Screen() {
    return screen;
}

bool Camera::Shows(const Object& thing) const {
    return Layers.empty() || std::find(Layers.begin(), Layers.end(), thing.Layer()) != Layers.end();
}

CameraView Camera::View(Vector2 size) const {
    CameraView view = CameraView::Perspective(size, Place().Position(), Place().Rotation(), fieldOfView_);
    // An axis of zero means that none was chosen, and the view keeps its own.
    if (DepthAxis != Vector3()) view.SetDepthAxis(DepthAxis);
    view.Order = Order;
    return view;
}

void Camera::DrawInto(Renderer& renderer, Texture& target, const std::function<void(DrawList&)>& more) const {
    DrawList list;
    list.Begin({float(target.Width()), float(target.Height())}, Background);
    DrawThrough(*this, list);
    // Comes after the world and before the renderer gets the list, so that both end up in the same
    // picture.
    if (more) more(list);
    renderer.DrawInto(target, list);
}

} // namespace platform

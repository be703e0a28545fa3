/*
 * Keeps an object's local position, rotation and scale, and works out the world values only when
 * someone reads them. Setters store local numbers and mark the object and those below it stale
 * through Changed; readers go through Refresh, which brings the parents up to date first. World
 * setters convert into the parent's frame and then use the local ones. For an object with a box,
 * the flat part of the position comes from the box.
 */
#include "platform/core/scene/Transform.h"

#include "platform/core/scene/Object.h"

namespace platform {

// A stale transform always has stale ones below it, so that marking can stop at the first stale one, and
// reading refreshes only the way up.
void Transform::Changed() {
    if (isStale_) return;
    isStale_ = true;
    for (Object* child : object_.children_) child->place_.Changed();
}

void Transform::CopyNumbers(const Transform& other) {
    position_ = other.position_;
    rotation_ = other.rotation_;
    scale_ = other.scale_;
    Changed();
}

void Transform::Refresh() const {
    if (!isStale_) return;
    isStale_ = false;
    // Several changes between two reads count as one, as only a refresh counts.
    ++version_;
    const Object* parent = object_.parent_;
    if (parent) parent->place_.Refresh();
    if (object_.box_) object_.box_->Refresh();
    Affine local = Affine::Of(LocalPosition(), rotation_, scale_);
    world_ = parent ? parent->place_.world_ * local : local;
    worldRotation_ = parent ? parent->place_.worldRotation_ * rotation_ : rotation_;
}

const Affine& Transform::LocalToWorld() const {
    Refresh();
    return world_;
}

unsigned Transform::Version() const {
    Refresh();
    return version_;
}

Vector3 Transform::Position() const {
    return LocalToWorld().Origin;
}

void Transform::SetPosition(Vector3 position) {
    const Object* parent = object_.parent_;
    SetLocalPosition(parent ? parent->place_.ToLocal(position) : position);
}

Quaternion Transform::Rotation() const {
    Refresh();
    return worldRotation_;
}

void Transform::SetRotation(Quaternion rotation) {
    const Object* parent = object_.parent_;
    // The world rotation is parent times local, so the parent's share is taken off on the left.
    SetLocalRotation(parent ? parent->place_.Rotation().Inverse() * rotation : rotation);
}

Vector3 Transform::Scale() const {
    Refresh();
    // Measures each world axis along the turned unit axis. Skew, which a turned object gets below
    // an unevenly scaled parent, is lost.
    return {Dot(world_.X, worldRotation_ * Vector3(1, 0, 0)),
            Dot(world_.Y, worldRotation_ * Vector3(0, 1, 0)),
            Dot(world_.Z, worldRotation_ * Vector3(0, 0, 1))};
}

Vector3 Transform::LocalPosition() const {
    if (!object_.box_) return position_;
    Vector2 flat = object_.box_->AnchorPoint() + object_.box_->AnchoredPosition();
    return {flat.x, flat.y, position_.z};
}

void Transform::SetLocalPosition(Vector3 position) {
    position_ = position;
    // The reverse of LocalPosition: with the anchor point at x 100, a position of x 130 leaves 30
    // for the box. LocalPosition then takes only z from position_.
    if (object_.box_) object_.box_->anchoredPosition_ = position.Flat() - object_.box_->AnchorPoint();
    Changed();
}

void Transform::SetLocalRotation(Quaternion rotation) {
    rotation_ = rotation.Normalized();
    Changed();
}

void Transform::SetLocalScale(Vector3 scale) {
    scale_ = scale;
    Changed();
}

void Transform::Translate(Vector3 offset) {
    SetPosition(Position() + Rotation() * offset);
}

void Transform::LookAt(Vector3 point) {
    SetRotation(Quaternion::Facing(point - Position()));
}

Vector3 Transform::ToWorld(Vector3 localPoint) const {
    return LocalToWorld().Point(localPoint);
}

Vector3 Transform::ToLocal(Vector3 worldPoint) const {
    return LocalToWorld().Inverse().Point(worldPoint);
}

} // namespace platform

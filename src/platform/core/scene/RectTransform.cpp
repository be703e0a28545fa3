/*
 * Turns anchors, pivot, size delta and anchored position into a rectangle. Setters store their
 * numbers and report the change to the object's Transform; Size lets the Transform refresh before
 * it reads the cached size_. A size depends on the parent's, so Refresh reaches up through
 * ParentRect, LocalRect and Size.
 */
#include "platform/core/scene/RectTransform.h"

#include "platform/core/scene/Object.h"

namespace platform {

void RectTransform::SetAnchorMin(Vector2 anchor) {
    anchorMin_ = anchor;
    Changed();
}

void RectTransform::SetAnchorMax(Vector2 anchor) {
    anchorMax_ = anchor;
    Changed();
}

void RectTransform::SetPivot(Vector2 pivot) {
    pivot_ = pivot;
    Changed();
}

void RectTransform::SetSizeDelta(Vector2 size) {
    sizeDelta_ = size;
    Changed();
}

void RectTransform::SetAnchoredPosition(Vector2 position) {
    anchoredPosition_ = position;
    Changed();
}

void RectTransform::CopyNumbers(const RectTransform& other) {
    // size_ is left out: it follows from these numbers and the parent.
    anchorMin_ = other.anchorMin_;
    anchorMax_ = other.anchorMax_;
    pivot_ = other.pivot_;
    sizeDelta_ = other.sizeDelta_;
    anchoredPosition_ = other.anchoredPosition_;
    Changed();
}

Vector2 RectTransform::OffsetMin() const {
    return anchoredPosition_ - sizeDelta_ * pivot_;
}

void RectTransform::SetOffsetMin(Vector2 offset) {
    // Read first, since it depends on the values changed below. With pivot 0.5, size 100 and
    // position 0 the corners are -50 and 50; an offset of -70 then gives size 120 and position
    // -10.
    Vector2 top = OffsetMax();
    sizeDelta_ = top - offset;
    anchoredPosition_ = offset + sizeDelta_ * pivot_;
    Changed();
}

Vector2 RectTransform::OffsetMax() const {
    return OffsetMin() + sizeDelta_;
}

void RectTransform::SetOffsetMax(Vector2 offset) {
    Vector2 bottom = OffsetMin();
    sizeDelta_ = offset - bottom;
    anchoredPosition_ = bottom + sizeDelta_ * pivot_;
    Changed();
}

Vector2 RectTransform::Size() const {
    object_.Place().Refresh();
    return size_;
}

void RectTransform::SetSize(Vector2 size) {
    // Adds only the difference: with a delta of 100 and a size of 300, asking for 250 gives a
    // delta of 50.
    SetSizeDelta(sizeDelta_ + size - Size());
}

void RectTransform::FillParent() {
    anchorMin_ = {0, 0};
    anchorMax_ = {1, 1};
    sizeDelta_ = {0, 0};
    anchoredPosition_ = {0, 0};
    Changed();
}

Rect RectTransform::LocalRect() const {
    Vector2 size = Size();
    return {-size.x * pivot_.x, -size.y * pivot_.y, size.x, size.y};
}

Rect RectTransform::RectInParent() const {
    Rect parent = ParentRect();
    Rect own = LocalRect();
    // Measured from the parent's pivot, as is the parent's corner; subtracting that corner makes
    // the result count from there.
    Vector2 pivot = AnchorPoint() + anchoredPosition_;
    return {pivot.x + own.x - parent.x, pivot.y + own.y - parent.y, own.width, own.height};
}

std::array<Vector3, 4> RectTransform::WorldCorners() const {
    Rect rect = LocalRect();
    const Affine& world = object_.Place().LocalToWorld();
    return {world.Point({rect.x, rect.y}), world.Point({rect.x, rect.Top()}),
            world.Point({rect.Right(), rect.Top()}), world.Point({rect.Right(), rect.y})};
}

Rect RectTransform::ParentRect() const {
    const Object* parent = object_.parent_;
    return parent && parent->box_ ? parent->box_->LocalRect() : Rect();
}

Vector2 RectTransform::AnchorPoint() const {
    Rect parent = ParentRect();
    Vector2 share = anchorMin_ + (anchorMax_ - anchorMin_) * pivot_;
    return Vector2{parent.x, parent.y} + parent.Size() * share;
}

void RectTransform::Refresh() const {
    // A parent 400 wide with anchors 0.25 and 0.75 and a delta of 20 gives 400 * 0.5 + 20 = 220.
    size_ = ParentRect().Size() * (anchorMax_ - anchorMin_) + sizeDelta_;
}

void RectTransform::Changed() {
    object_.Place().Changed();
}

} // namespace platform

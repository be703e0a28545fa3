#pragma once

#include "platform/core/scene/Geometry.h"

#include <array>

namespace platform {

class Object;

// The rectangle of an object of the user interface (`Object::Box`). Two anchors tie it to the parent's
// rectangle, in shares from 0,0 (lower left) to 1,1 (upper right); its size is what the anchors span plus
// SizeDelta; its pivot lies AnchoredPosition away from the same point between the anchors. Changing one
// number keeps the others, so the rectangle moves. y points up.
class RectTransform {
public:
    Vector2 AnchorMin() const { return anchorMin_; }
    void SetAnchorMin(Vector2 anchor);
    Vector2 AnchorMax() const { return anchorMax_; }
    void SetAnchorMax(Vector2 anchor);
    // The point, in shares of the rectangle, that AnchoredPosition places and about which it turns and grows.
    Vector2 Pivot() const { return pivot_; }
    void SetPivot(Vector2 pivot);
    Vector2 SizeDelta() const { return sizeDelta_; }
    void SetSizeDelta(Vector2 size);
    Vector2 AnchoredPosition() const { return anchoredPosition_; }
    void SetAnchoredPosition(Vector2 position);

    // The distances of the lower left and upper right corner from their anchors.
    Vector2 OffsetMin() const;
    void SetOffsetMin(Vector2 offset);
    Vector2 OffsetMax() const;
    void SetOffsetMax(Vector2 offset);

    // The size that results; setting it changes SizeDelta.
    Vector2 Size() const;
    void SetSize(Vector2 size);
    // Ties the corners to the parent's corners.
    void FillParent();

    // The rectangle as the object sees it: its pivot is 0,0.
    Rect LocalRect() const;
    // The rectangle as the parent's rectangle sees it: 0,0 is the parent's lower left corner.
    Rect RectInParent() const;
    // Lower left, upper left, upper right, lower right.
    std::array<Vector3, 4> WorldCorners() const;

private:
    friend class Object;
    friend class Transform;

    friend class SceneManager;

    explicit RectTransform(Object& object) : object_(object) {}
    void CopyNumbers(const RectTransform& other);
    Rect ParentRect() const;
    // The point that AnchoredPosition is relative to, as the parent sees it.
    Vector2 AnchorPoint() const;
    void Refresh() const;
    void Changed();

    Object& object_;
    Vector2 anchorMin_{0.5f, 0.5f};
    Vector2 anchorMax_{0.5f, 0.5f};
    Vector2 pivot_{0.5f, 0.5f};
    Vector2 sizeDelta_{100, 100};
    Vector2 anchoredPosition_;
    mutable Vector2 size_;
};

} // namespace platform

#pragma once

#include "platform/core/scene/Geometry.h"

namespace platform {

class Object;
class RectTransform;

// Where an object stands, how it is turned and how large it is: in the world, or relative to its parent.
// Every object has one (`Object::Place`).
class Transform {
public:
    Vector3 Position() const;
    void SetPosition(Vector3 position);
    Quaternion Rotation() const;
    void SetRotation(Quaternion rotation);
    // The size in the world, as near as three numbers can tell it.
    Vector3 Scale() const;

    Vector3 LocalPosition() const;
    void SetLocalPosition(Vector3 position);
    Quaternion LocalRotation() const { return rotation_; }
    void SetLocalRotation(Quaternion rotation);
    Vector3 LocalScale() const { return scale_; }
    void SetLocalScale(Vector3 scale);
    void SetLocalScale(float scale) { SetLocalScale({scale, scale, scale}); }

    // Rotations in degrees about x, y and z, each from 0 to 360 when read.
    Vector3 Euler() const { return Rotation().ToEuler(); }
    void SetEuler(Vector3 degrees) { SetRotation(Quaternion::FromEuler(degrees)); }
    Vector3 LocalEuler() const { return rotation_.ToEuler(); }
    void SetLocalEuler(Vector3 degrees) { SetLocalRotation(Quaternion::FromEuler(degrees)); }

    // The object's own axes in the world, with length 1.
    Vector3 Right() const { return Rotation() * Vector3(1, 0, 0); }
    Vector3 Up() const { return Rotation() * Vector3(0, 1, 0); }
    Vector3 Forward() const { return Rotation() * Vector3(0, 0, 1); }
    // Moves along the object's own axes.
    void Translate(Vector3 offset);
    void LookAt(Vector3 point);

    // From a point as the object sees it to the same point in the world, and back.
    Vector3 ToWorld(Vector3 localPoint) const;
    Vector3 ToLocal(Vector3 worldPoint) const;
    const Affine& LocalToWorld() const;

    // Counts up whenever the object or one of its ancestors has moved: for those who keep something that
    // depends on the place.
    unsigned Version() const;

private:
    friend class Object;
    friend class RectTransform;

    friend class SceneManager;

    explicit Transform(Object& object) : object_(object) {}
    void CopyNumbers(const Transform& other);
    void Changed();
    void Refresh() const;

    Object& object_;
    Vector3 position_;
    Quaternion rotation_;
    Vector3 scale_{1, 1, 1};
    mutable Affine world_;
    mutable Quaternion worldRotation_;
    mutable bool isStale_ = true;
    mutable unsigned version_ = 0;
};

} // namespace platform

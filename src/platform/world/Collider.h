#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Geometry.h"
#include "platform/drawing/CanvasGuest.h"

#include <memory>
#include <optional>
#include <string>

namespace platform {

class Collider;
struct Solid;

// Where a ray meets something.
struct RayHit {
    Vector3 Point;
    // From the origin of the ray, when its direction has length 1.
    float Distance = 0;
    // Missing for a plane.
    Handle<platform::Collider> Collider = {};
};

// Makes an object something that the pointer can touch. Switched off it lets the pointer through to what lies
// behind.
class Collider : public Component, public Touchable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Where a ray of any length meets this collider, whatever lies before it. Nothing when it is switched
    // off.
    std::optional<RayHit> HitBy(const Ray& ray) const;
    bool IsTouchedBy(const Ray& ray) const override { return HitBy(ray).has_value(); }

    // What the pointer touches in the 3D world at this place of the screen: the collider in the highest
    // DrawGroup, and among those the nearest one. Canvases of the screen ask their things by themselves.
    static std::optional<RayHit> Under(Vector2 screenPoint);

protected:
    // In the object's own space, as a multiple of the ray's direction.
    virtual std::optional<float> Meet(const Ray& ray) const = 0;
};

// Where a ray meets an endless plane, from either side. Nothing when it runs along it or away from it.
std::optional<RayHit> HitPlane(const Ray& ray, Vector3 pointOnPlane, Vector3 normal);

class BoxCollider : public Collider {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // In the object's own space. One part of the size may be 0.
    Vector3 Center;
    Vector3 Size{1, 1, 1};

protected:
    std::optional<float> Meet(const Ray& ray) const override;
};

// Has just the shape that the object's MeshRenderer shows.
class MeshCollider : public Collider {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Instead of the renderer's.
    std::shared_ptr<const Solid> Shape;

protected:
    std::optional<float> Meet(const Ray& ray) const override;
};

} // namespace platform

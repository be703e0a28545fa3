/*
 * Finds where rays meet colliders, planes and the things under a point of the screen.
 * Collider::HitBy takes a ray into the object's own space, where the Meet of each kind of collider
 * gives a distance along it, and turns that back into a point in the world. Collider::Under sends
 * a ray through each running camera and keeps the best hit.
 */
#include "platform/world/Collider.h"

#include "platform/core/scene/SceneManager.h"
#include "platform/drawing/DrawGroup.h"
#include "platform/world/Camera.h"
#include "platform/world/MeshRenderer.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <tuple>

namespace platform {

namespace {

constexpr float Parallel = 1e-9f;

const zub::Member boxMembers[] = {zub::Field<&BoxCollider::Center>("center"),
                                  zub::Field<&BoxCollider::Size>("size")};

// The part of a ray between two parallel planes, cut from what is left of it so far.
struct Stretch {
    float Begin = -std::numeric_limits<float>::infinity();
    float End = std::numeric_limits<float>::infinity();

    // With origin -10, direction 1, center 0 and size 2 the stretch becomes 9 to 11. A ray
    // parallel to the planes has no crossing to divide for: it stays uncut between them, and
    // outside them End drops below Begin, which means a miss.
    void Cut(float origin, float direction, float center, float size) {
        float low = center - size / 2 - origin, high = center + size / 2 - origin;
        if (std::abs(direction) < Parallel) {
            if (low > 0 || high < 0) End = -std::numeric_limits<float>::infinity();
            return;
        }
        // The braces matter: this form returns values, while the one with two arguments would
        // return references to temporaries.
        auto [near, far] = std::minmax({low / direction, high / direction});
        Begin = std::max(Begin, near);
        End = std::min(End, far);
    }
};

} // namespace

const zub::MemberTable Collider::Members{"Collider", &Component::Members};
const zub::MemberTable BoxCollider::Members{"BoxCollider", &Collider::Members, boxMembers};
const zub::MemberTable MeshCollider::Members{"MeshCollider", &Collider::Members};

std::optional<RayHit> Collider::HitBy(const Ray& ray) const {
    if (!IsRunning()) return std::nullopt;
    // At scale 2, something 10 ahead is 5 ahead in local space with a direction of length 0.5, and
    // 5 / 0.5 is 10 again.
    Affine toLocal = Place().LocalToWorld().Inverse();
    // Not made to length 1, so that the distance is the same in both spaces.
    std::optional<float> distance = Meet({toLocal.Point(ray.Origin), toLocal.Direction(ray.Direction)});
    if (!distance) return std::nullopt;
    return RayHit{ray.At(*distance), *distance, const_cast<Collider*>(this)};
}

std::optional<RayHit> Collider::Under(Vector2 screenPoint) {
    std::vector<Handle<Camera>> cameras = FindAll<Camera>();
    std::erase_if(cameras, [](const Handle<Camera>& camera) { return !camera->IsRunning(); });
    std::vector<Handle<Collider>> colliders = FindAll<Collider>();
    // Colliders on a canvas that lies on the screen are left out, so the camera rays test only the
    // others.
    std::erase_if(colliders, [](const Handle<Collider>& collider) {
        Handle<CanvasGround> canvas = CanvasGround::Of(collider->Owner());
        return canvas && canvas->IsOnScreen();
    });

    std::optional<RayHit> top;
    std::tuple<int, float> best;
    for (const Handle<Camera>& camera : cameras) {
        CameraView view = camera->View();
        Ray ray = view.Through(screenPoint);
        for (const Handle<Collider>& collider : colliders) {
            if (!camera->Shows(collider->Owner())) continue;
            std::optional<RayHit> hit = collider->HitBy(ray);
            if (!hit) continue;
            // The smaller rank wins. The layer is negated so that a higher one comes first
            // whatever the distance: layer 2 at 30 gives (-2, 30) and beats (0, 5). On a tie the
            // earlier hit stays.
            std::tuple rank{-DrawGroup::RankOf(collider->Owner(), view).Layer, hit->Distance};
            if (top && rank >= best) continue;
            top = hit;
            best = rank;
        }
    }
    return top;
}

// The side that the normal points to does not matter, as its sign cancels out in the division. A
// plane behind the origin is no hit.
std::optional<RayHit> HitPlane(const Ray& ray, Vector3 pointOnPlane, Vector3 normal) {
    float approach = Dot(ray.Direction, normal);
    if (std::abs(approach) < Parallel) return std::nullopt;
    float distance = Dot(pointOnPlane - ray.Origin, normal) / approach;
    if (distance < 0) return std::nullopt;
    return RayHit{ray.At(distance), distance};
}

std::optional<float> BoxCollider::Meet(const Ray& ray) const {
    Stretch inside;
    inside.Cut(ray.Origin.x, ray.Direction.x, Center.x, Size.x);
    inside.Cut(ray.Origin.y, ray.Direction.y, Center.y, Size.y);
    inside.Cut(ray.Origin.z, ray.Direction.z, Center.z, Size.z);
    // A negative Begin means that the ray starts inside the box or beyond it, and neither counts
    // as a hit. Begin may equal End, so a box with a size of 0 along one axis can still be hit.
    if (inside.Begin > inside.End || inside.Begin < 0) return std::nullopt;
    return inside.Begin;
}

std::optional<float> MeshCollider::Meet(const Ray& ray) const {
    // A shape of its own goes before that of the object's MeshRenderer; with neither, nothing is
    // hit.
    if (Shape) return Shape->HitBy(ray);
    Handle<MeshRenderer> renderer = Owner().Get<MeshRenderer>();
    return renderer ? renderer->Shape().HitBy(ray) : std::nullopt;
}

} // namespace platform

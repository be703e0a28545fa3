#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Geometry.h"

#include <optional>

namespace platform {
class Camera;
}

namespace quelt {

// The endless plane in which the first side of the object's mesh lies: dragged things move on it.
class InfinitePlane : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The point of the plane that is seen at a point of the screen, through the main camera unless told
    // otherwise. Nothing when the view misses it.
    std::optional<platform::Vector3> Raycast(platform::Vector2 screenPosition) const;
    std::optional<platform::Vector3> Raycast(platform::Vector2 screenPosition,
                                             const platform::Camera& camera) const;
    // The same on the parallel plane through this point.
    std::optional<platform::Vector3> RaycastThrough(platform::Vector3 point,
                                                    platform::Vector2 screenPosition) const;

protected:
    void OnWake() override;

private:
    platform::Vector3 point_;
    platform::Vector3 normal_{0, 0, 1};
};

} // namespace quelt

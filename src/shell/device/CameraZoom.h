#pragma once

#include "platform/core/scene/Component.h"

namespace platform {
class Camera;
class MeshRenderer;
} // namespace platform

namespace quelt {

// Moves the camera once so that the board fills the width of the screen, whatever shape the screen has.
class CameraZoom : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Else it only comes closer.
    bool canZoomOut = false;
    // What is to be seen, from the left edge of the first to the right edge of the second.
    platform::Handle<platform::MeshRenderer> startLoc;
    platform::Handle<platform::MeshRenderer> endLoc;
    // Free room at both sides, in units of the world.
    float paddingInOrvelUnits = 0;
    platform::Handle<platform::Camera> camera;

protected:
    void OnWake() override;
};

} // namespace quelt

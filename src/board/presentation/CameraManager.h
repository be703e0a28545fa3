#pragma once

#include "foundation/Routine.h"
#include "platform/core/scene/Component.h"

#include <string>
#include <vector>

namespace platform {
class Camera;
class TableView;
} // namespace platform

namespace quelt {

// A place from which the table can be looked at. Without angles the camera keeps the whole table in view by
// itself (TableView).
class CameraManagerPoint : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // In degrees; 0 or less when not set.
    float _verticalFov = 0;
    float _horizontalFov = 0;

    bool HasAngles() const { return _verticalFov > 0 || _horizontalFov > 0; }
    // The vertical angle for a screen of this shape, width by height.
    float GetFov(float aspect) const;
};

// Lets the main camera glide between the places from which the table can be looked at. The first one is the
// usual view.
class CameraManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<platform::Handle<CameraManagerPoint>> _cameraPoints;
    // Their field of view follows.
    std::vector<platform::Handle<platform::Camera>> _additionalCameras;
    float _moveTime = 0.4f;

    void ResetToDefault() { SetSelectedPoint(0); }
    void CamButtonNext() { DeltaSelectedPoint(1); }
    void CamButtonPressed() { CamButtonNext(); }
    void CamButtonPrevious() { DeltaSelectedPoint(-1); }
    // In any letter case; an unknown name takes the usual view.
    void SetToPoint(std::string name);

protected:
    void OnStart() override { ResetToDefault(); }

private:
    void SetSelectedPoint(int index);
    void DeltaSelectedPoint(int delta);
    zub::Routine MoveTo(platform::Handle<CameraManagerPoint> point);
    void SetFov(platform::Camera& camera, float degrees) const;

    int _selectedPoint = -1;
    zub::RoutineHandle move_;
};

} // namespace quelt

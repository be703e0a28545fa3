#pragma once

#include "campaign/tutorial/view/BbUiAnimation.h"
#include "platform/core/scene/Component.h"
#include "uikit/anim/IZubAnim.h"

namespace platform {
class TableView;
}

namespace quelt {

// Which part of the table is seen.
struct CameraState : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    CameraPosition position = CameraPosition::Default;
    // Of the camera.
    platform::Vector3 place;
    // Of the table, around the point below the camera.
    platform::Vector2 size{12.8f, 7.2f};
};

class CameraPositionManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TableView> view;
    std::vector<CameraState> cameraPositions;
    float animationTime = 0.7f;

    AnimPtr AnimateCamera(CameraPosition position);
};

} // namespace quelt

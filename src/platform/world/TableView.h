#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Geometry.h"

namespace platform {

// Keeps so much of the table in view around the point that the camera looks at, whatever shape the screen
// has. The table lies where z is 0.
class TableView : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    Vector2 Size{12.8f, 7.2f};

    // The camera's angle that shows as much from another place.
    float FieldOfViewFrom(Vector3 position) const;

protected:
    void OnWake() override { OnFrame(); }
    void OnFrame() override;
};

} // namespace platform

#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Geometry.h"

namespace quelt {

// Keeps a picture behind a table so large that it fills the screen, whatever shape that has.
class TableBackdrop : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Of the picture, in units, where it is large enough.
    platform::Vector2 size{17.2f, 7.2f};

protected:
    void OnWake() override { OnFrame(); }
    void OnFrame() override;
};

} // namespace quelt

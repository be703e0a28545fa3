#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Geometry.h"

namespace quelt {

// Keeps what is in its rectangle, which fills its parent, out of the corners and notches of the screen.
class SafeAreaHelper : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // In a scene editor: as if the screen had a notch.
    bool testSafeAreaInEditor = false;

    // Both in pixels.
    void Apply(platform::Rect r, platform::Vector2 screen);

protected:
    void OnStart() override;
    bool NeedsBox() const override { return true; }
};

} // namespace quelt

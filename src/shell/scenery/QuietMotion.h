#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Geometry.h"

namespace quelt {

// Lets its object live a little: it sways, turns, glows, or gives way to the pointer as things far away do.
class QuietMotion : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // How far it sways to each side.
    platform::Vector2 Sway;
    // Seconds from one side to the other and back.
    float Period = 20;
    // Degrees a second, for the rays of a lamp in the sky.
    float Turn = 0;
    // How many degrees it leans to each side, about its pivot.
    float Lean = 0;
    // How many units it moves when the pointer goes from the middle to the edge of the screen.
    float Depth = 0;
    // How much of its opacity comes and goes, 0 to 1.
    float Glow = 0;

protected:
    void OnWake() override;
    void OnFrame() override;
    bool NeedsBox() const override { return true; }

private:
    void FollowPointer();

    platform::Vector2 home_;
    float homeAngle_ = 0;
    float opacity_ = 1;
    // Where the pointer seems to be: -1 to 1 from left to right, half of that from bottom to top.
    platform::Vector2 pointer_;
};

} // namespace quelt

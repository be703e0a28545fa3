#pragma once

#include "platform/core/scene/Component.h"

#include <string>

namespace platform {
class Label;
}

namespace quelt {

// On a button that leads to a screen: dims it, and says why, as long as the game has no such screen.
class StillToCome : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string Scene;
    // The line below the button's name; without one a tooltip tells it.
    platform::Handle<platform::Label> Note;

protected:
    void OnWake() override;
};

} // namespace quelt

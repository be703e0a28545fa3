#pragma once

#include "platform/ui/Button.h"

#include <vector>

namespace quelt {

// What the two buttons with labels share: further graphics that follow the button's state.
class StateButton : public platform::Button {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<platform::Handle<platform::Graphic>> colorTransitionAdditionalGraphics;
    // Everything around the target graphic follows instead.
    bool useAllGraphicsAutomatically = false;

    // All graphics in and below the parent of the target graphic, found at the first call.
    const std::vector<platform::Handle<platform::Graphic>>& AllGraphics();

protected:
    const std::vector<platform::Handle<platform::Graphic>>& FollowingGraphics() {
        return useAllGraphicsAutomatically ? AllGraphics() : colorTransitionAdditionalGraphics;
    }
    // Logs an error when the button shows its states in a way that these buttons do not know.
    void CheckTransition() const;

private:
    std::vector<platform::Handle<platform::Graphic>> m_allGraphics;
};

} // namespace quelt

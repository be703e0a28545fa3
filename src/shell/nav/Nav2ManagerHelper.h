#pragma once

#include "platform/core/scene/Component.h"

#include <string>

namespace quelt {

// Runs the routines of the Nav2Manager on an object that survives all loads.
class Nav2ManagerHelper : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The names of the stack as it was at the start, for whoever inspects the object.
    std::string ScreenStack;
};

} // namespace quelt

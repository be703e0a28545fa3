#pragma once

#include "platform/core/scene/Component.h"

#include <vector>

namespace quelt {

// Switches things off when a scene's event says so, as when an input mode begins.
class ResetOnInput : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<platform::Handle<platform::Object>> objects;

    void Apply();
};

} // namespace quelt

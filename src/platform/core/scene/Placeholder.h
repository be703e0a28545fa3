#pragma once

#include "platform/core/scene/Component.h"

#include <string>

namespace platform {

// Stands where something could not be made, so that the gap is seen: it is drawn as a bright box with its
// message.
class Placeholder : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string Message;

    // A new object that says what is missing.
    static Handle<Object> Make(std::string message, Object* parent);
};

} // namespace platform

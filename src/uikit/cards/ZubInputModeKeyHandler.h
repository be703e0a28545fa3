#pragma once

#include "platform/core/scene/Event.h"
#include "platform/core/scene/SceneValues.h"
#include "platform/drawing/InputEvent.h"

namespace quelt {

// What a key does in an input mode.
class ZubInputModeKeyHandler : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Key key = platform::Key::None;
    platform::Event<> OnKeyPress;
    // Only while a Control key is held.
    bool ControlKey = false;
};

} // namespace quelt

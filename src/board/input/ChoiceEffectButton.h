#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/PointerEvents.h"

#include <functional>

namespace quelt {

// Lets the card glow that a line of choices is about, while the pointer is over the line.
class ChoiceEffectButton : public platform::Component, public platform::HoverHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::function<void(bool)> ToggleHighlight;

    void OnPointerEnter(platform::PointerRecord&) override { Toggle(true); }
    void OnPointerExit(platform::PointerRecord&) override { Toggle(false); }

protected:
    // No exit is told any more when the line goes away.
    void OnDisabled() override { Toggle(false); }

private:
    void Toggle(bool on) {
        if (on != isOn_ && ToggleHighlight) ToggleHighlight(on);
        isOn_ = on;
    }

    bool isOn_ = false;
};

} // namespace quelt

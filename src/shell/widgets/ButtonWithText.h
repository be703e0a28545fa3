#pragma once

#include "platform/ui/TextMesh.h"
#include "shell/widgets/StateButton.h"

namespace quelt {

// A button whose label has a colour for each state. When its states are tints, only the further graphics are
// tinted, and the target graphic if it is one of them.
class ButtonWithText : public StateButton {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> text;
    platform::Color textNormalColor, textHighlightedColor, textPressedColor, textDisabledColor;

protected:
    void DoStateTransition(platform::ControlState state, bool instant) override;
};

} // namespace quelt

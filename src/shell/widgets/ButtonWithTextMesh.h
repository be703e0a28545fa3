#pragma once

#include "platform/ui/TextMesh.h"
#include "shell/widgets/SpriteSwapAdd.h"
#include "shell/widgets/StateButton.h"

#include <array>

namespace quelt {

// The usual button: it has a label of its own for each state, of which only one is seen.
class ButtonWithTextMesh : public StateButton {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using Label = platform::Handle<platform::TextMesh>;
    Label textNormalState, textHighlightedState, textPressedState, textDisabledState;
    std::vector<SpriteSwapAdd> spriteSwapAdditionalGraphics;

    // On all four labels.
    void SetText(std::string text);
    std::string Text() const { return textNormalState ? textNormalState->Text() : std::string(); }

protected:
    void DoStateTransition(platform::ControlState state, bool instant) override;

private:
    std::array<Label, 4> Labels() const {
        return {textNormalState, textHighlightedState, textPressedState, textDisabledState};
    }
};

} // namespace quelt

#pragma once

#include "platform/core/scene/Component.h"
#include "uikit/input/IZubInputMode.h"

#include <functional>
#include <string>

namespace platform {
class TextMesh;
}

namespace quelt {

class ButtonWithTextMesh;
class InputModeBehaviour;

// A message that is an input mode: while it is on top of the scene's modes, the table below it does not
// answer.
//
//     view->inputModes->Push(view->GetInputMode("Pay 2 gold?", pay, "Pay", pass, "Pass"));
//
// The buttons close nothing; their actions leave the mode.
class InfoPopupInputView : public platform::Component {
public:
    using Action = std::function<void()>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<InputModeBehaviour> inputModes;
    platform::Handle<platform::TextMesh> description;
    platform::Handle<ButtonWithTextMesh> button1;
    platform::Handle<ButtonWithTextMesh> button2;

    // The second button is seen only when it has an action.
    InputModePtr GetInputMode(std::string text, Action button1Action, std::string button1Text,
                              Action button2Action = {}, std::string button2Text = {});
};

// What one such message says.
struct InfoPopupInput {
    platform::Handle<InfoPopupInputView> view;
    std::string description;
    std::function<void()> button1Action;
    std::string button1Text;
    std::function<void()> button2Action;
    std::string button2Text;

    void Activate() const;
};

} // namespace quelt

#pragma once

#include "shell/popups/MessagePopup.h"

#include <functional>

namespace platform {
class Toggle;
}

namespace quelt {

// Explains something, and asks whether it should do so again.
class HelpMessagePopup : public MessagePopup {
public:
    // Gets the state of the check box.
    using Action = std::function<void(bool isChecked)>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> checkboxLabel;
    platform::Handle<platform::Toggle> checkbox;

    void SetCheckboxLable(std::string text);
    void SetButton(std::string text, Action action);
    void SetButtonText(std::string text);
    void SetButtonAction(Action action) { _buttonAction = std::move(action); }

protected:
    void PressButton() override;

private:
    Action _buttonAction;
};

} // namespace quelt

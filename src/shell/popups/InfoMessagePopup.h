#pragma once

#include "shell/popups/MessagePopup.h"

#include <functional>

namespace quelt {

// A message with one or two buttons, which call DoAction with "buttonclick" and "button2click".
class InfoMessagePopup : public MessagePopup {
public:
    using Action = std::function<void()>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // May be missing.
    platform::Handle<ButtonWithTextMesh> button2;
    // Offers to report a fault; seen only when the popup is shown with it. May be missing.
    platform::Handle<platform::Object> bugReport;

    void SetButton(std::string text, Action action);
    // The second button is hidden until it gets a text or an action.
    void SetButtonText(std::string text);
    void SetButtonAction(Action action) { _buttonAction = std::move(action); }
    void SetButton2(std::string text, Action action);
    void SetButton2Text(std::string text);
    void SetButton2Action(Action action);

    void ShowInstantlyWithBugReport();
    void PopupOpened() override;

protected:
    void PressButton() override;
    bool Obey(const std::string& word) override;

private:
    void ShowButton2(bool isShown);

    Action _buttonAction;
    Action _button2Action;
};

} // namespace quelt

#pragma once

#include "shell/popups/PopupBase.h"

#include <string>

namespace platform {
class TextMesh;
}

namespace quelt {

class ButtonWithTextMesh;

// What message popups share: texts, a button, and a timer that presses the button when the player does not.
// Its buttons call DoAction with "buttonclick". The popup does not close itself; the actions do.
class MessagePopup : public PopupBase {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> title;
    platform::Handle<platform::TextMesh> description;
    platform::Handle<ButtonWithTextMesh> button;

    void SetTitle(std::string text);
    void SetDescription(std::string text);
    // Counts from the next opening on, and only for that one; 0 is no timer.
    void SetTimer(float seconds) { _timerValue = seconds; }

    // Buttons work at once.
    void PopupOpened() override;
    void DoAction(std::string actionType) override;

protected:
    virtual void PressButton() = 0;
    // Whether the word, in lower case, means anything.
    virtual bool Obey(const std::string& word);

private:
    void TimerAction();
    void Warn(std::string_view operation, std::string_view text) const;

    float _timerValue = 0;
};

} // namespace quelt

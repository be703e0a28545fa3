#pragma once

#include "platform/core/scene/Component.h"
#include "shell/popups/PopupAnswer.h"

#include <functional>
#include <string>

namespace platform {
class Button;
class TextMesh;
} // namespace platform

namespace quelt {

class ButtonWithTextMesh;

// A message box with rich texts and a button in its corner that closes it, as Escape does. A question that
// must be answered has no such button.
class InfoPopupV2TMP : public platform::Component {
public:
    using Action = std::function<void()>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // May be missing.
    platform::Handle<platform::TextMesh> headerText;
    platform::Handle<platform::TextMesh> _text;
    platform::Handle<ButtonWithTextMesh> _button1;
    platform::Handle<ButtonWithTextMesh> _button2;
    platform::Handle<platform::Button> closePopupButton;

    // Both buttons close the box before they do their work; the second one is seen only when it has a text.
    // `harmless` is the answer that Escape gives where the box cannot be closed without one.
    void Show(std::string text, std::string button1Text, Action button1Click = {},
              std::string button2Text = {}, Action button2Click = {}, bool allowClose = true,
              std::string header = {}, PopupAnswer harmless = PopupAnswer::None);
    void Close();

private:
    Action CloseAnd(Action action);
};

} // namespace quelt

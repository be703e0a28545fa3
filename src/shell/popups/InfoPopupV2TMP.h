#pragma once

#include "platform/core/scene/Component.h"
#include "shell/popups/PopupMessage.h"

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
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // May be missing.
    platform::Handle<platform::TextMesh> headerText;
    platform::Handle<platform::TextMesh> _text;
    platform::Handle<ButtonWithTextMesh> _button1;
    platform::Handle<ButtonWithTextMesh> _button2;
    platform::Handle<platform::Button> closePopupButton;

    // Both buttons close the box before they do their work. Escape gives the harmless answer; without one it
    // closes the box like the button in the corner, where that is allowed.
    void Show(PopupMessage message, bool allowClose = true);
    void Close();
};

} // namespace quelt

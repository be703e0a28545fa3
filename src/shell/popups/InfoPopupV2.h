#pragma once

#include "platform/core/scene/Component.h"
#include "shell/popups/PopupMessage.h"

namespace platform {
class Button;
class Label;
class TextMesh;
} // namespace platform

namespace quelt {

// The common message box: a header, a text and one or two buttons.
class InfoPopupV2 : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Label> _headerText;
    // The line below the header; may be missing. Both are seen only when there is a header.
    platform::Handle<platform::Object> headerRule;
    // Rich text.
    platform::Handle<platform::TextMesh> _text;
    // Each with a plain label inside.
    platform::Handle<platform::Button> _button1;
    platform::Handle<platform::Button> _button2;
    // Closes the box without any answer; seen only when Escape does that. May be missing.
    platform::Handle<platform::Button> closeButton;

    // The first button closes the box before it does its work. The second one closes it only when it has no
    // work of its own.
    //
    // Whoever hits Escape again and again must not lose anything by it: it gives the answer that is said to
    // be harmless, else one that has no work. Where both have some, it closes the box and answers nothing.
    void Show(PopupMessage message);
    // The same, but the second button, too, closes the box before it does its work.
    void Ask(PopupMessage question);
    void Close();
};

} // namespace quelt

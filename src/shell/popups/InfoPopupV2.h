#pragma once

#include "platform/core/scene/Component.h"
#include "shell/popups/PopupAnswer.h"

#include <functional>
#include <string>

namespace platform {
class Button;
class Label;
class TextMesh;
} // namespace platform

namespace quelt {

// The common message box: a header, a text and one or two buttons.
//
//     message->Show("Error", "The server cannot be reached.", "OK");
class InfoPopupV2 : public platform::Component {
public:
    using Action = std::function<void()>;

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

    // The first button closes the box before it does its work. The second one, which is seen only when it
    // has a text, closes it only when it has no work of its own.
    //
    // Whoever hits Escape again and again must not lose anything by it: it gives the answer that is said to
    // be harmless, else one that has no work. Where both have some, it closes the box and answers nothing.
    void Show(std::string header, std::string text, std::string button1Text, Action button1Click = {},
              std::string button2Text = {}, Action button2Click = {},
              PopupAnswer harmless = PopupAnswer::None);
    void Close();
    // For a second button that is to close the box before it does its work, if it has any.
    Action CloseAnd(Action action);
};

} // namespace quelt

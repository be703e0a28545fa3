#pragma once

#include "platform/core/scene/Component.h"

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

    // The first button closes the box before it does its work. The second one, which is seen only when it
    // has a text, closes it only when it has no work of its own.
    void Show(std::string header, std::string text, std::string button1Text, Action button1Click = {},
              std::string button2Text = {}, Action button2Click = {});
    void Close();
};

} // namespace quelt

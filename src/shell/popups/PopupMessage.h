#pragma once

#include <functional>
#include <string>

namespace quelt {

// One of the answers that a message box offers.
enum class PopupAnswer { None, First, Second };

// What a message box says, and what its buttons do:
//
//     message->Show({.header = "Error", .text = "The server cannot be reached.", .button1Text = "OK"});
struct PopupMessage {
    using Action = std::function<void()>;

    std::string header = {};
    // Rich text.
    std::string text = {};
    std::string button1Text = {};
    Action button1Click = {};
    // The button is only there when it has a text.
    std::string button2Text = {};
    Action button2Click = {};
    // The answer that Escape may give; each box says when it does.
    PopupAnswer harmless = PopupAnswer::None;
    // What most players want: the golden button, which Enter presses. Only InfoPopupV2 knows of it.
    PopupAnswer wanted = PopupAnswer::First;
};

} // namespace quelt

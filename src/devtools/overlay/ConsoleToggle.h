#pragma once

#include "client/IConsole.h"
#include "platform/core/scene/Component.h"

namespace platform {
class Label;
}

namespace quelt {

// Tells on the button of the console which servers the game talks to.
class ConsoleIconSwitcher : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Label> mainText, consoleTypeText;

    void SetIcon(bool isDevelopment);
};

// The button that opens and closes the console.
class ConsoleToggle : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<IConsole> TargetConsole;
    platform::Handle<ConsoleIconSwitcher> iconSwitcher;

    void ToggleConsole() { TargetConsole->ToggleConsole(); }
    void IsDevServer(bool isDevelopment) { iconSwitcher->SetIcon(isDevelopment); }
};

} // namespace quelt

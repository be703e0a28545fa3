#pragma once

#include "platform/ui/FocusScope.h"
#include "platform/ui/KeyNames.h"
#include "shell/input/KeyCommand.h"

#include <vector>

namespace quelt {

// One key and what it does.
struct KeyCommandEntry : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Key key = platform::Key::None;
    platform::Handle<KeyCommand> command;
};

// The keys of a form. A held key repeats its command; one command runs at a time.
class KeyboardController : public platform::Component, public platform::FormKeys {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<KeyCommandEntry> keyCommands;
    // Seconds of real time between two commands.
    float InputDelta = 0.25f;
    bool isActiveOnStart = false;

    bool IsActive() const { return isActive_; }
    void SetActive(bool isActive);
    bool TakesKeys() const override { return isActive_; }

protected:
    void OnWake() override;
    void OnFrame() override;

private:
    // The highest priority first.
    std::vector<KeyCommandEntry> sortedKeyCommands_;
    double inputStarted_ = -1e9;
    bool isActive_ = false;
};

// The forms of the login screen.
enum class LoginKeyboards : int { CreateAccount, Login, LinkPopup };
zub::EnumNames NamesOf(LoginKeyboards);

struct KeyboardEntry : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    LoginKeyboards form = LoginKeyboards::CreateAccount;
    platform::Handle<KeyboardController> keyboard;
};

// Lets only one of several forms have the keys.
class KeyboardsController : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<KeyboardEntry> keyboardsDictionary;

    void SwitchKeyboard(LoginKeyboards which);

protected:
    void OnStart() override;
};

} // namespace quelt

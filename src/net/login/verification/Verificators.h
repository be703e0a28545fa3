#pragma once

#include "net/login/verification/IInputFieldVerificator.h"

namespace platform {
class Toggle;
}

namespace quelt {

// The account's name: letters and digits of any alphabet, a letter first.
class UsernameVerificator : public IInputFieldVerificator {
public:
    static constexpr int MinLength = 3;
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string Message() const override;
    void OnUserInput(const std::string& text) override;
};

class PasswordVerificator : public IInputFieldVerificator {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string Message() const override;
    void OnUserInput(const std::string& text) override;
};

// Holds the one text input of a row in a form.
class InputStringView : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::InputField> InputField;
};

// The password again.
class ConfirmPasswordVerificator : public IInputFieldVerificator {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<InputStringView> passwordFieldView;

    std::string Message() const override;
    void OnUserInput(const std::string& text) override;

protected:
    void OnStart() override;
};

// An address may be left out.
class EmailVerificator : public IInputFieldVerificator {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Follows the text when the form gives it: on as soon as there is an address.
    platform::Handle<platform::Toggle> emailUpdatesToggle;

    std::string Message() const override;
    void OnUserInput(const std::string& text) override;
};

// Tells what it means to go without an address.
class EmailWarningVerificator : public IInputFieldVerificator {
public:
    static constexpr const char* Text =
        "Warning: you have not entered an email address. This would make it impossible for us to recover "
        "your account and password should you lose it";
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string Message() const override { return Text; }
    void OnUserInput(const std::string& text) override;
};

} // namespace quelt

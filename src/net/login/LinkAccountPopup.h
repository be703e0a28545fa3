#pragma once

#include "net/login/LoginRecords.h"
#include "platform/core/scene/Component.h"

#include <functional>

namespace platform {
class Button;
class InputField;
} // namespace platform

namespace quelt {

class FieldVerificatorsController;

// Asks for the account that the platform's account is to open from now on.
class LinkAccountPopup : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Button> linkButton;
    platform::Handle<platform::InputField> usernameText;
    platform::Handle<platform::InputField> passwordText;
    platform::Handle<FieldVerificatorsController> verificator;

    void Show(std::function<void(const LoginRequestData&)> onClickLink);
    void Close();
};

} // namespace quelt

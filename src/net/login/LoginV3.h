#pragma once

#include "net/login/LoginController.h"
#include "platform/core/scene/Component.h"

namespace platform {
class Button;
class InputField;
class Label;
} // namespace platform

namespace quelt {

class InfoPopupV2TMP;
class LinkAccountPopup;
class TruncatedTextWithHint;

// The form of the login screen.
class LoginV3 : public platform::Component, public ILoginView {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::InputField> loginInput;
    platform::Handle<platform::InputField> passwordInput;
    platform::Handle<TruncatedTextWithHint> errorText;
    platform::Handle<platform::Button> registerButton;
    platform::Handle<platform::Button> loginButton;
    platform::Handle<platform::Button> ssoButton;
    platform::Handle<platform::Label> ssoButtonTitle;
    platform::Handle<InfoPopupV2TMP> infoPopup;
    platform::Handle<LinkAccountPopup> linkAccountPopup;

    std::string Login() const override;
    std::string Password() const override;
    void SetScreen(LoginViewModel model) override;
    void ShowInfoPopup(PopupMessage message) override;
    void ShowLinkAccountPopup(std::function<void(const LoginRequestData&)> onClickLink) override;
    // A web page, in the player's browser.
    void ForgotPasswordClick();
};

} // namespace quelt

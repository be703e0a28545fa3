#include "net/login/LoginV3.h"

#include "client/QueltClientConfig.h"
#include "foundation/Logging.h"
#include "net/login/LinkAccountPopup.h"
#include "platform/core/Device.h"
#include "platform/core/scene/Object.h"
#include "platform/drawing/RichText.h"
#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Label.h"
#include "shell/popups/InfoPopupV2TMP.h"
#include "shell/popups/TruncatedTextWithHint.h"
#include "uikit/input/FlexEvents.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&LoginV3::loginInput>("loginInput")),
    Required(Field<&LoginV3::passwordInput>("passwordInput")),
    Required(Field<&LoginV3::errorText>("errorText")),
    Required(Field<&LoginV3::registerButton>("registerButton")),
    Required(Field<&LoginV3::loginButton>("loginButton")),
    Required(Field<&LoginV3::ssoButton>("ssoButton")),
    Required(Field<&LoginV3::ssoButtonTitle>("ssoButtonTitle")),
    Required(Field<&LoginV3::infoPopup>("infoPopup")),
    Required(Field<&LoginV3::linkAccountPopup>("linkAccountPopup")),
    platform::Operation<&LoginV3::ForgotPasswordClick>("ForgotPasswordClick"),
};

} // namespace

const zub::MemberTable LoginV3::Members{"LoginV3", &Component::Members, members};

std::string LoginV3::Login() const {
    return loginInput->Text();
}
std::string LoginV3::Password() const {
    return passwordInput->Text();
}

void LoginV3::SetScreen(LoginViewModel model) {
    if (!model.Error.empty()) {
        zub::ZubLogger::LogError("[Login error]: " + model.Error);
        passwordInput->Select(); // most often it is to blame
    }
    errorText->SetText(std::move(model.Error));
    FlexEvents::SetAction(registerButton->OnClick, std::move(model.RegisterButtonAction));
    FlexEvents::SetAction(loginButton->OnClick, std::move(model.LoginButtonAction));
    FlexEvents::SetAction(ssoButton->OnClick, std::move(model.LoginSsoButtonAction));
    ssoButton->Owner().SetActive(model.SsoEnabled && !model.SsoButtonText.empty());
    ssoButtonTitle->SetText(std::move(model.SsoButtonText));
}

void LoginV3::ShowInfoPopup(PopupMessage message) {
    infoPopup->Show(std::move(message));
}

void LoginV3::ShowLinkAccountPopup(std::function<void(const LoginRequestData&)> onClickLink) {
    linkAccountPopup->Show(std::move(onClickLink));
}

void LoginV3::ForgotPasswordClick() {
    const std::string page = QueltClientConfig::ForgotPasswordLink();
    if (platform::Device::OpenAddress(page)) return;
    ShowInfoPopup({.text = page.empty()
                               ? "This game has no page for lost passwords."
                               : "Please open this page in a browser: " + platform::RichText::Escape(page),
                   .button1Text = "OK"});
}

} // namespace quelt

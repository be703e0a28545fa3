#include "net/login/legacy/LoginV2.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/ObjectExtensions.h"
#include "net/login/account/CreateAccountStarter.h"
#include "net/login/eula/EULAStarter.h"
#include "net/login/legacy/SteamLoginV2.h"
#include "net/login/LoginTools.h"
#include "net/www/DoNetworkScreen.h"
#include "platform/core/Build.h"
#include "platform/core/Device.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"
#include "shell/nav/Nav2Screen.h"

using platform::Operation;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&LoginV2::_screen>("_screen")),
    Required(Field<&LoginV2::_loginInput>("_loginInput")),
    Required(Field<&LoginV2::_passwordInput>("_passwordInput")),
    Required(Field<&LoginV2::steamLoginButton>("steamLoginButton")),
    Operation<&LoginV2::LoginClick>("LoginClick"),
    Operation<&LoginV2::CreateAccountClick>("CreateAccountClick"),
    Operation<&LoginV2::SteamLoginClick>("SteamLoginClick"),
    Operation<&LoginV2::ForgotPasswordClick>("ForgotPasswordClick"),
};

} // namespace

const zub::MemberTable LoginV2::Members{"LoginV2", &Component::Members, members};

void LoginV2::Login(std::function<void()> onSuccess) {
    const auto manager = Nav2Manager::Instance();
    if (LoginInfo::Instance()->IsLoggedIn()) {
        manager->SetupPop(1);
        return onSuccess();
    }
    manager->PushScreen("LoginTest",
                        [onSuccess](Nav2Screen&) { platform::Find<LoginV2>()->_onSuccess = onSuccess; });
}

void LoginV2::OnWake() {
    steamLoginButton->Owner().SetActive(!platform::ThisBuild.IsMobile && !platform::ThisBuild.IsEditor);
}

void LoginV2::LoginClick() {
    // This screen is gone when the answer comes.
    DoNetworkScreen::Login(
        *_screen, _loginInput->Text(), _passwordInput->Text(),
        [onSuccess = _onSuccess](const nlohmann::ordered_json& reply) { LoggedIn(reply, 2, onSuccess); });
}

void LoginV2::CreateAccountClick() {
    EULAStarter::Open([] { CreateAccountStarter::Open({}, {}); });
}

void LoginV2::SteamLoginClick() {
    _screen->NavManager->SetupPop(1);
    SteamLoginV2::Login(_onSuccess);
}

void LoginV2::ForgotPasswordClick() {
    platform::Device::OpenAddress(QueltClientConfig::ForgotPasswordLink());
}

void LoginV2::LoggedIn(const nlohmann::ordered_json& reply, int screensToPop,
                       const std::function<void()>& onSuccess) {
    LoginTools::EnterGame(LoginTools::ParseLoginResponse(zub::ObjectExtensions::PrintJson(reply)),
                          screensToPop, onSuccess);
}

} // namespace quelt

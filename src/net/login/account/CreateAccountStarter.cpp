#include "net/login/account/CreateAccountStarter.h"

#include "net/login/account/CreateAccountView.h"
#include "net/login/NetworkPopup.h"
#include "net/login/verification/FieldVerificatorsController.h"
#include "shell/nav/Nav2Screen.h"

#include <nlohmann/json.hpp>

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&CreateAccountStarter::view>("view")),
    Required(Field<&CreateAccountStarter::networkPopup>("networkPopup")),
    Required(Field<&CreateAccountStarter::verificator>("verificator")),
};

} // namespace

const zub::MemberTable CreateAccountStarter::Members{"CreateAccountStarter", &Component::Members, members};

void CreateAccountNet::PostRegistration(const LoginRequestData& loginData,
                                        const std::optional<SsoRequestData>& ssoData,
                                        LoginTools::LoggedIn onSuccess, LoginTools::Failed onFailure) {
    nlohmann::ordered_json body{{"register", loginData.ToJson()}, {"sso", nullptr}};
    if (ssoData) body["sso"] = ssoData->ToJson();
    LoginTools::PostJson(*networkExecutor_, "Profiles/Register", "Login", body, onSuccess, onFailure);
}

void CreateAccountStarter::Open(LoginTools::LoggedIn onAccountCreated,
                                std::optional<SsoRequestData> ssoData) {
    Nav2Manager::Instance()->PushScreen("CreateAccount", [onAccountCreated, ssoData](Nav2Screen& screen) {
        screen.Owner().InChildren<CreateAccountStarter>()->InitializeScreen(onAccountCreated, ssoData);
    });
}

void CreateAccountStarter::InitializeScreen(LoginTools::LoggedIn onAccountCreated,
                                            std::optional<SsoRequestData> ssoData) {
    std::make_shared<CreateAccountController>()->Startup(
        view, std::make_shared<CreateAccountNet>(networkPopup), std::move(onAccountCreated), verificator,
        std::move(ssoData));
}

} // namespace quelt

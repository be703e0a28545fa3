#include "net/login/legacy/SteamLoginV2.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "net/login/account/CreateAccountStarter.h"
#include "net/login/legacy/LoginV2.h"
#include "net/login/sso/SsoPlatforms.h"
#include "net/www/WwwCall.h"
#include "net/www/WwwCallPopupV2.h"
#include "platform/core/Device.h"
#include "platform/core/PlatformServices.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"
#include "shell/nav/Nav2Manager.h"
#include "uikit/input/FlexEvents.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

using This = SteamLoginV2;

const zub::Member members[] = {
    Required(Field<&This::_loginInput>("_loginInput")),
    Required(Field<&This::_passwordInput>("_passwordInput")),
    Required(Field<&This::_linkButton>("_linkButton")),
    Required(Field<&This::_createButton>("_createButton")),
    Required(Field<&This::_wwwCallPopup>("_wwwCallPopup")),
    Required(Field<&This::steamLoginCall>("steamLoginCall")),
    Required(Field<&This::steamLinkCall>("steamLinkCall")),
    Required(Field<&This::steam>("steam")),
    platform::Operation<&This::CreateAccountClick>("CreateAccountClick"),
    platform::Operation<&This::ForgotClick>("ForgotClick"),
};

void logFailure(const std::string& message) {
    zub::ZubLogger::LogException(std::make_exception_ptr(zub::InvalidOperationError(message)));
}

} // namespace

const zub::MemberTable This::Members{"SteamLoginV2", &Component::Members, members};

void This::Login(std::function<void()> onSuccess) {
    const auto manager = Nav2Manager::Instance();
    if (LoginInfo::Instance()->IsLoggedIn()) {
        manager->SetupPop(1);
        return onSuccess();
    }
    manager->PushScreen("SteamLoginTest",
                        [onSuccess](Nav2Screen&) { platform::Find<This>()->Start(onSuccess); });
}

void This::Start(std::function<void()> onSuccess) {
    _onSuccess = std::move(onSuccess);
    FlexEvents::SetAction(_linkButton->OnClick, [this] {
        GetSteamAuthTicket([this](const std::string& ticket) { LinkAccount(ticket); });
    });
    for (const auto& input : {_loginInput, _passwordInput})
        input->OnValueChanged.Add(*this, [this](const std::string&) { UpdateLoginButtonState(); });
    UpdateLoginButtonState();
    _createButton->Owner().SetActive(QueltClientConfig::IsDevEnvironment.Value());
    GetSteamAuthTicket([this](const std::string& ticket) { TryLoginIntoExistingAccount(ticket); });
}

void This::UpdateLoginButtonState() {
    _linkButton->SetInteractable(!zub::Trim(_loginInput->Text()).empty() &&
                                 !zub::Trim(_passwordInput->Text()).empty());
}

void This::GetSteamAuthTicket(std::function<void(const std::string& ticket)> callback) {
    if (!platform::PlatformServices::Accounts().IsRunning())
        return logFailure("Steam manager not initialized!");
    _createButton->SetInteractable(false);
    steam->AuthorizeSocialSso(
        [this, callback = std::move(callback)](const SsoRequestData& proof) {
            _createButton->SetInteractable(true);
            callback(dynamic_cast<const SteamSsoRequestData&>(*proof.PlatformData).AuthTicket);
        },
        [this](const zub::Error& error) {
            _createButton->SetInteractable(true);
            logFailure("Get Steam Auth ticket: " + error.Message());
        });
}

void This::TryLoginIntoExistingAccount(const std::string& ticket) {
    Send(*steamLoginCall, {{"authTicket", ticket}}, false);
}

void This::LinkAccount(const std::string& ticket) {
    Send(*steamLinkCall,
         {{"authTicket", ticket}, {"Username", _loginInput->Text()}, {"Password", _passwordInput->Text()}},
         true);
}

void This::Send(const WwwCall& call, const platform::WebPairs& form, bool allowCancel) {
    _wwwCallPopup->Show(
        call, std::make_shared<WwwRun>(call.Generate(platform::EncodeForm(form))),
        [this](const nlohmann::ordered_json& reply) { LoginV2::LoggedIn(reply, 1, _onSuccess); }, "",
        allowCancel);
}

void This::CreateAccountClick() {
    CreateAccountStarter::Open({}, {});
}

void This::ForgotClick() {
    platform::Device::OpenAddress(QueltClientConfig::ForgotPasswordLink());
}

} // namespace quelt

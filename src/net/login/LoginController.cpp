#include "net/login/LoginController.h"

#include "net/login/account/CreateAccountStarter.h"
#include "net/login/eula/EULAStarter.h"
#include "net/login/verification/FieldVerificatorsController.h"
#include "net/www/FailureText.h"
#include "platform/drawing/RichText.h"
#include "shell/input/KeyboardController.h"

using platform::Handle;

namespace quelt {

namespace {

// The platform's account belongs to nobody yet.
constexpr int notLinkedStatus = 461;

} // namespace

void LoginController::Startup(Handle<ILoginView> loginView, Handle<ILogin> loginHandler,
                              Handle<ISsoLogin> ssoLoginHandler, Handle<ISsoPlatform> ssoPlatformHandler,
                              std::function<void()> onSuccess,
                              Handle<FieldVerificatorsController> loginVerificator,
                              Handle<KeyboardsController> keyboardsController) {
    loginView_ = loginView;
    loginHandler_ = loginHandler;
    ssoLoginHandler_ = ssoLoginHandler;
    ssoPlatformHandler_ = ssoPlatformHandler;
    onSuccess_ = std::move(onSuccess);
    loginVerificator_ = loginVerificator;
    keyboardsController_ = keyboardsController;
    loginView_->SetScreen(CreateDefaultModel());
}

LoginViewModel LoginController::CreateDefaultModel() {
    const SsoPlatform platform = LoginTools::GetSsoPlatform();
    return {
        .LoginButtonAction = Then(&LoginController::Login),
        .LoginSsoButtonAction = [self = shared_from_this()] { self->SsoLogin(); },
        .RegisterButtonAction = [self = shared_from_this()] { self->Register({}); },
        .SsoEnabled = platform == SsoPlatform::Steam || platform == SsoPlatform::GameCenter,
        .SsoButtonText = "Login with " + ssoPlatformHandler_->SsoName(),
    };
}

void LoginController::Login() {
    loginVerificator_->SetActive(true);
    if (!loginVerificator_->IsValid()) return;
    loginHandler_->Login({loginView_->Login(), loginView_->Password()}, Then(&LoginController::LoggedIn),
                         Then(&LoginController::LoginFailure));
}

void LoginController::SsoLogin() {
    loginVerificator_->SetActive(false);
    ssoPlatformHandler_->AuthorizeSocialSso(
        [self = shared_from_this()](const SsoRequestData& ssoData) { self->SsoLogin(ssoData); },
        [self = shared_from_this()](const zub::Error& failure) {
            self->ShowFailure(platform::RichText::Escape(failure.Message()));
        });
}

void LoginController::SsoLogin(const SsoRequestData& ssoData) {
    ssoLoginHandler_->SsoLogin(ssoData, Then(&LoginController::LoggedIn),
                               [self = shared_from_this(), ssoData](const HttpStatusException& failure) {
                                   self->SsoLoginFailure(failure, ssoData);
                               });
}

void LoginController::SsoLoginFailure(const HttpStatusException& failure, const SsoRequestData& ssoData) {
    if (failure.StatusCode != notLinkedStatus) return LoginFailure(failure);
    const auto self = shared_from_this();
    loginView_->ShowInfoPopup({.text = HASNT_LINKED_ACCOUNT_ERROR_TEXT,
                               .button1Text = "Create new",
                               .button1Click = [self, ssoData] { self->Register(ssoData); },
                               .button2Text = "Link an existing",
                               .button2Click = [self, ssoData] { self->OfferLink(ssoData); }});
}

void LoginController::OfferLink(const SsoRequestData& ssoData) {
    SwitchKeyboard(LoginKeyboards::LinkPopup);
    loginView_->ShowLinkAccountPopup([self = shared_from_this(), ssoData](const LoginRequestData& loginData) {
        self->SwitchKeyboard(LoginKeyboards::Login);
        self->LinkAccount(loginData, ssoData);
    });
}

void LoginController::SwitchKeyboard(LoginKeyboards which) {
    if (keyboardsController_) keyboardsController_->SwitchKeyboard(which);
}

void LoginController::LinkAccount(const LoginRequestData& loginData, const SsoRequestData& ssoData) {
    ssoLoginHandler_->LinkSsoAccount(
        ssoData, loginData, Then(&LoginController::LoggedIn),
        [self = shared_from_this()](const HttpStatusException& failure) {
            self->loginView_->ShowInfoPopup(
                {.text = "Fail in linking" + FailureText(failure), .button1Text = "OK"});
        });
}

void LoginController::Register(std::optional<SsoRequestData> ssoData) {
    EULAStarter::Open([self = shared_from_this(), ssoData] {
        CreateAccountStarter::Open(self->Then(&LoginController::LoggedIn), ssoData);
    });
}

void LoginController::LoginFailure(const HttpStatusException& failure) {
    ShowFailure(FailureText(failure));
}

void LoginController::ShowFailure(const std::string& message) {
    loginView_->ShowInfoPopup({.text = message, .button1Text = "OK"});
    LoginViewModel model = CreateDefaultModel();
    model.Error = message;
    loginView_->SetScreen(std::move(model));
}

void LoginController::LoggedIn(const LoginResponse& response) {
    LoginTools::EnterGame(response, 2, onSuccess_);
}

} // namespace quelt

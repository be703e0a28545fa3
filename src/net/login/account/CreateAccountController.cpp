#include "net/login/account/CreateAccountController.h"

#include "net/login/verification/FieldVerificatorsController.h"
#include "net/login/verification/Verificators.h"
#include "net/www/FailureText.h"
#include "shell/nav/Nav2Manager.h"

namespace quelt {

namespace {

// The game server has said no. All else may mean that only its answer was lost on the way.
bool isRefusal(const HttpStatusException& failure) {
    constexpr std::int64_t badGateway = 502, gatewayTimeout = 504;
    return failure.StatusCode >= 400 && failure.StatusCode != badGateway &&
           failure.StatusCode != gatewayTimeout;
}

} // namespace

void CreateAccountController::Startup(platform::Handle<ICreateAccountView> view,
                                      std::shared_ptr<ICreateAccountNet> net,
                                      LoginTools::LoggedIn onAccountCreated,
                                      platform::Handle<FieldVerificatorsController> verificator,
                                      std::optional<SsoRequestData> ssoData) {
    view_ = view;
    net_ = std::move(net);
    onAccountCreated_ = std::move(onAccountCreated);
    verificator_ = verificator;
    ssoData_ = std::move(ssoData);
    view_->SetScreen({[self = shared_from_this()] { self->OnRegisterClick(); }});
}

void CreateAccountController::OnRegisterClick() {
    verificator_->SetActive(true);
    if (!verificator_->IsValid()) return;
    if (!view_->IsEmailToggleOn() || !view_->Email().empty()) return Register();
    view_->ShowInfoPopup({.text = EmailWarningVerificator::Text,
                          .button1Text = "Continue",
                          .button1Click = [self = shared_from_this()] { self->Register(); },
                          .button2Text = "Enter email"});
}

void CreateAccountController::Register() {
    const LoginRequestData loginData{view_->Username(), view_->Password(), view_->Email(),
                                     view_->IsEmailToggleOn()};
    const auto self = shared_from_this();
    net_->PostRegistration(
        loginData, ssoData_,
        [self](const LoginResponse& response) {
            if (self->onAccountCreated_) self->onAccountCreated_(response);
        },
        [self](const HttpStatusException& failure) { self->RegisterFailure(failure); });
}

void CreateAccountController::RegisterFailure(const HttpStatusException& failure) {
    // The form stays as it is: another name may do.
    if (isRefusal(failure)) return view_->ShowInfoPopup({.text = FailureText(failure), .button1Text = "OK"});
    view_->ShowInfoPopup({.text = FailureText(failure) +
                                  "\nYour account may have been created anyway. Try signing in with it.",
                          .button1Text = "Sign in",
                          .button1Click = [] { Nav2Manager::Instance()->PopScreen(); },
                          .button2Text = "Back"});
}

} // namespace quelt

#include "net/login/sso/SsoRegistration.h"

#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Label.h"
#include "shell/nav/Nav2Screen.h"
#include "uikit/input/FlexEvents.h"

using platform::Handle;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member viewMembers[] = {
    Required(Field<&SsoRegistrationView::usernameInput>("usernameInput")),
    Required(Field<&SsoRegistrationView::errorText>("errorText")),
    Required(Field<&SsoRegistrationView::RegisterButton>("RegisterButton")),
};
const zub::Member starterMembers[] = {
    Required(Field<&SsoRegistrationStarter::View>("View")),
    platform::Operation<&SsoRegistrationStarter::OpenInEditor>("OpenInEditor"),
};

} // namespace

const zub::MemberTable SsoRegistrationView::Members{"SsoRegistrationView", &Component::Members, viewMembers};
const zub::MemberTable SsoRegistrationStarter::Members{"SsoRegistrationStarter", &SsoScreenStarter::Members,
                                                       starterMembers};

void SsoRegisterController::Startup(Handle<ISsoRegisterView> view,
                                    std::shared_ptr<ISsoRegister> ssoRegisterHandler,
                                    Handle<ISsoPlatform> ssoPlatformHandler,
                                    std::function<void()> onSuccess) {
    view_ = view;
    ssoRegisterHandler_ = std::move(ssoRegisterHandler);
    ssoPlatformHandler_ = ssoPlatformHandler;
    onSuccess_ = std::move(onSuccess);
    ShowScreen({});
}

void SsoRegisterController::ShowScreen(std::string error) {
    view_->SetScreen({std::move(error), [self = shared_from_this()] { self->CreateSsoAccount(); }});
}

void SsoRegisterController::CreateSsoAccount() {
    const auto self = shared_from_this();
    ssoPlatformHandler_->AuthorizeSocialSso(
        [self](const SsoRequestData& data) { self->SsoRegistration(data); },
        [self](const zub::Error& failure) { self->ShowScreen(failure.Message()); });
}

void SsoRegisterController::SsoRegistration(const SsoRequestData& data) {
    const auto self = shared_from_this();
    ssoRegisterHandler_->Register(
        view_->Username(), data, [self](const LoginResponse& response) { self->LoggedIn(response); },
        [self](const zub::Error& failure) { self->ShowScreen(failure.Message()); });
}

void SsoRegisterController::LoggedIn(const LoginResponse& response) {
    LoginTools::StoreLogin(response);
    Nav2Manager::Instance()->SetupPop(2);
    if (onSuccess_) onSuccess_();
}

void SsoRegisterNet::Register(const std::string&, const SsoRequestData&, LoginTools::LoggedIn,
                              ISsoPlatform::Failed onFailure) {
    onFailure(zub::NotImplementedError("The game server cannot create such accounts yet"));
}

std::string SsoRegistrationView::Username() const {
    return usernameInput->Text();
}

void SsoRegistrationView::SetScreen(SsoRegistrationViewModel model) {
    errorText->SetText(std::move(model.Error));
    FlexEvents::SetAction(RegisterButton->OnClick, std::move(model.OnRegister));
}

void SsoRegistrationStarter::Open(std::string sceneName, std::function<void()> onSuccess) {
    Nav2Manager::Instance()->PushScreen(std::move(sceneName), [onSuccess](Nav2Screen& screen) {
        screen.Owner().InChildren<SsoRegistrationStarter>()->StartScene(onSuccess);
    });
}

void SsoRegistrationStarter::StartScene(std::function<void()> onSuccess) {
    std::make_shared<SsoRegisterController>()->Startup(View, std::make_shared<SsoRegisterNet>(),
                                                       GetSsoPlatform(), std::move(onSuccess));
}

} // namespace quelt

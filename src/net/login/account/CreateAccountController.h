#pragma once

#include "net/login/LoginTools.h"
#include "platform/core/scene/Handle.h"
#include "shell/popups/PopupMessage.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace quelt {

class FieldVerificatorsController;

struct CreateAccountScreenViewModel {
    std::function<void()> RegisterationBtnHandler;
};

class ICreateAccountView {
public:
    virtual ~ICreateAccountView() = default;
    virtual std::string Email() const = 0;
    virtual std::string Username() const = 0;
    virtual std::string Password() const = 0;
    virtual bool IsEmailToggleOn() const = 0;
    virtual void SetScreen(CreateAccountScreenViewModel model) = 0;
    virtual void ShowInfoPopup(PopupMessage message) = 0;
};

class ICreateAccountNet {
public:
    virtual ~ICreateAccountNet() = default;
    virtual void PostRegistration(const LoginRequestData& loginData,
                                  const std::optional<SsoRequestData>& ssoData,
                                  LoginTools::LoggedIn onSuccess, LoginTools::Failed onFailure) = 0;
};

class CreateAccountController : public std::enable_shared_from_this<CreateAccountController> {
public:
    void Startup(platform::Handle<ICreateAccountView> view, std::shared_ptr<ICreateAccountNet> net,
                 LoginTools::LoggedIn onAccountCreated,
                 platform::Handle<FieldVerificatorsController> verificator,
                 std::optional<SsoRequestData> ssoData);

private:
    void OnRegisterClick();
    void Register();
    void RegisterFailure(const HttpStatusException& failure);

    platform::Handle<ICreateAccountView> view_;
    std::shared_ptr<ICreateAccountNet> net_;
    LoginTools::LoggedIn onAccountCreated_;
    platform::Handle<FieldVerificatorsController> verificator_;
    std::optional<SsoRequestData> ssoData_;
};

} // namespace quelt

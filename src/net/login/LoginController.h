#pragma once

#include "net/login/LoginTools.h"
#include "platform/core/scene/Handle.h"
#include "shell/popups/PopupMessage.h"

#include <functional>
#include <memory>
#include <string>

namespace quelt {

class FieldVerificatorsController;
class KeyboardsController;
enum class LoginKeyboards : int;

// What the login screen shows.
struct LoginViewModel {
    // Why the last attempt failed, as rich text; empty for nothing.
    std::string Error;
    std::function<void()> LoginButtonAction;
    std::function<void()> LoginSsoButtonAction;
    std::function<void()> RegisterButtonAction;
    bool SsoEnabled = false;
    std::string SsoButtonText;
};

class ILoginView {
public:
    virtual ~ILoginView() = default;
    virtual std::string Login() const = 0;
    virtual std::string Password() const = 0;
    virtual void SetScreen(LoginViewModel model) = 0;
    virtual void ShowInfoPopup(PopupMessage message) = 0;
    virtual void ShowLinkAccountPopup(std::function<void(const LoginRequestData&)> onClickLink) = 0;
};

class ILogin {
public:
    virtual ~ILogin() = default;
    virtual void Login(const LoginRequestData& loginData, LoginTools::LoggedIn onSuccess,
                       LoginTools::Failed onError) = 0;
};

class ISsoLogin {
public:
    virtual ~ISsoLogin() = default;
    virtual void SsoLogin(const SsoRequestData& ssoData, LoginTools::LoggedIn onSuccess,
                          LoginTools::Failed onFailure) = 0;
    virtual void LinkSsoAccount(const SsoRequestData& ssoData, const LoginRequestData& loginData,
                                LoginTools::LoggedIn onSuccess, LoginTools::Failed onFailure) = 0;
};

// The ways into an account: name and password, the platform's account, a new one. It outlives its screen when
// somebody registers, since the new account ends in the same login.
class LoginController : public std::enable_shared_from_this<LoginController> {
public:
    static constexpr const char* HASNT_LINKED_ACCOUNT_ERROR_TEXT =
        "Please link an existing Quelt account or create a new one.";

    void Startup(platform::Handle<ILoginView> loginView, platform::Handle<ILogin> loginHandler,
                 platform::Handle<ISsoLogin> ssoLoginHandler,
                 platform::Handle<ISsoPlatform> ssoPlatformHandler, std::function<void()> onSuccess,
                 platform::Handle<FieldVerificatorsController> loginVerificator,
                 platform::Handle<KeyboardsController> keyboardsController);

private:
    LoginViewModel CreateDefaultModel();
    void Login();
    void SsoLogin();
    void SsoLogin(const SsoRequestData& ssoData);
    void SsoLoginFailure(const HttpStatusException& failure, const SsoRequestData& ssoData);
    void OfferLink(const SsoRequestData& ssoData);
    void SwitchKeyboard(LoginKeyboards which);
    void LinkAccount(const LoginRequestData& loginData, const SsoRequestData& ssoData);
    void Register(std::optional<SsoRequestData> ssoData);
    void LoginFailure(const HttpStatusException& failure);
    void ShowFailure(const std::string& message);
    void LoggedIn(const LoginResponse& response);

    // Runs a step of this controller, which lives as long as somebody may call it.
    template <class... Args>
    auto Then(void (LoginController::*step)(Args...)) {
        return [self = shared_from_this(), step](Args... args) { (self.get()->*step)(args...); };
    }

    platform::Handle<ILoginView> loginView_;
    platform::Handle<ILogin> loginHandler_;
    platform::Handle<ISsoLogin> ssoLoginHandler_;
    platform::Handle<ISsoPlatform> ssoPlatformHandler_;
    platform::Handle<FieldVerificatorsController> loginVerificator_;
    platform::Handle<KeyboardsController> keyboardsController_;
    std::function<void()> onSuccess_;
};

} // namespace quelt

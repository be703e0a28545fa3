/*
 * Declares the screen that registers an account through a platform sign-in. The controller stands
 * between three interfaces: a view that gives the username and shows a model, a platform that does
 * the sign-in, and a register handler that takes the username with the SsoRequestData and answers
 * through callbacks. Since it knows them only as interfaces, the controller depends on neither the
 * widgets nor the way a request is sent. The starter belongs to the scene and inherits from
 * SsoScreenStarter the choice of the platform.
 */
#pragma once

#include "net/login/LoginTools.h"
#include "net/login/sso/SsoScreenStarter.h"

#include <functional>
#include <memory>
#include <string>

namespace platform {
// Named only in handles here, so a source that touches their members must include the full headers
// itself.
class Button;
class InputField;
class Label;
} // namespace platform

namespace quelt {

struct SsoRegistrationViewModel {
    std::string Error = {};
    std::function<void()> OnRegister = {};
};

class ISsoRegisterView {
public:
    virtual ~ISsoRegisterView() = default;
    virtual std::string Username() const = 0;
    virtual void SetScreen(SsoRegistrationViewModel model) = 0;
};

class ISsoRegister {
public:
    virtual ~ISsoRegister() = default;
    virtual void Register(const std::string& username, const SsoRequestData& data,
                          LoginTools::LoggedIn onSuccess, ISsoPlatform::Failed onFailure) = 0;
};

// Makes an account that is opened with the platform's account alone.
class SsoRegisterController : public std::enable_shared_from_this<SsoRegisterController> {
public:
    // enable_shared_from_this works only on a controller that a shared_ptr already owns; on
    // another, shared_from_this throws std::bad_weak_ptr.
    void Startup(platform::Handle<ISsoRegisterView> view, std::shared_ptr<ISsoRegister> ssoRegisterHandler,
                 platform::Handle<ISsoPlatform> ssoPlatformHandler, std::function<void()> onSuccess);

private:
    void ShowScreen(std::string error);
    void CreateSsoAccount();
    void SsoRegistration(const SsoRequestData& data);
    void LoggedIn(const LoginResponse& response);

    platform::Handle<ISsoRegisterView> view_;
    std::shared_ptr<ISsoRegister> ssoRegisterHandler_;
    platform::Handle<ISsoPlatform> ssoPlatformHandler_;
    std::function<void()> onSuccess_;
};

// The game server has no such request yet: every registration fails.
class SsoRegisterNet : public ISsoRegister {
public:
    void Register(const std::string& username, const SsoRequestData& data, LoginTools::LoggedIn onSuccess,
                  ISsoPlatform::Failed onFailure) override;
};

class SsoRegistrationView : public platform::Component, public ISsoRegisterView {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::InputField> usernameInput;
    platform::Handle<platform::Label> errorText;
    platform::Handle<platform::Button> RegisterButton;

    std::string Username() const override;
    void SetScreen(SsoRegistrationViewModel model) override;
};

class SsoRegistrationStarter : public SsoScreenStarter {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<SsoRegistrationView> View;

    static void Open(std::string sceneName, std::function<void()> onSuccess);
    void StartScene(std::function<void()> onSuccess);
    // Passes an empty onSuccess. Calling an empty std::function throws std::bad_function_call, so
    // it has to be tested before the call.
    void OpenInEditor() { StartScene({}); }
};

} // namespace quelt

#pragma once

#include "net/login/LoginController.h"
#include "platform/core/scene/Component.h"

namespace quelt {

class NetworkPopup;

// The requests of the login screen.
class LoginNet : public platform::Component, public ILogin, public ISsoLogin {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<NetworkPopup> networkExecutor;

    void Login(const LoginRequestData& loginData, LoginTools::LoggedIn onSuccess,
               LoginTools::Failed onError) override;
    void SsoLogin(const SsoRequestData& ssoData, LoginTools::LoggedIn onSuccess,
                  LoginTools::Failed onFailure) override;
    void LinkSsoAccount(const SsoRequestData& ssoData, const LoginRequestData& loginData,
                        LoginTools::LoggedIn onSuccess, LoginTools::Failed onFailure) override;
};

} // namespace quelt

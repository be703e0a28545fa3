#pragma once

#include "net/login/account/CreateAccountController.h"
#include "platform/core/scene/Component.h"

namespace quelt {

class CreateAccountView;
class NetworkPopup;

// The requests of the screen below.
class CreateAccountNet : public ICreateAccountNet {
public:
    explicit CreateAccountNet(platform::Handle<NetworkPopup> networkExecutor)
        : networkExecutor_(networkExecutor) {}

    void PostRegistration(const LoginRequestData& loginData, const std::optional<SsoRequestData>& ssoData,
                          LoginTools::LoggedIn onSuccess, LoginTools::Failed onFailure) override;

private:
    platform::Handle<NetworkPopup> networkExecutor_;
};

// Makes a new account.
class CreateAccountStarter : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<CreateAccountView> view;
    platform::Handle<NetworkPopup> networkPopup;
    platform::Handle<FieldVerificatorsController> verificator;

    // The account can be signed into with the platform's account, too, when that is given. `onAccountCreated`
    // may be missing.
    static void Open(LoginTools::LoggedIn onAccountCreated, std::optional<SsoRequestData> ssoData);
    void InitializeScreen(LoginTools::LoggedIn onAccountCreated, std::optional<SsoRequestData> ssoData);
};

} // namespace quelt

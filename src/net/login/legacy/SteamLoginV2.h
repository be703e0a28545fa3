#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/WebForm.h"

#include <functional>
#include <string>

namespace platform {
class Button;
class InputField;
} // namespace platform

namespace quelt {

class SteamSsoPlatform;
class WwwCall;
class WwwCallPopupV2;

// An older screen to sign in on with the account of the store, and to link that to an account of the game.
class SteamLoginV2 : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::InputField> _loginInput;
    platform::Handle<platform::InputField> _passwordInput;
    platform::Handle<platform::Button> _linkButton;
    platform::Handle<platform::Button> _createButton;
    platform::Handle<WwwCallPopupV2> _wwwCallPopup;
    platform::Handle<WwwCall> steamLoginCall;
    platform::Handle<WwwCall> steamLinkCall;
    platform::Handle<SteamSsoPlatform> steam;

    // As LoginV2::Login.
    static void Login(std::function<void()> onSuccess);

    void CreateAccountClick();
    void ForgotClick();

private:
    void Start(std::function<void()> onSuccess);
    void UpdateLoginButtonState();
    // The ticket proves to the game server whose account it is.
    void GetSteamAuthTicket(std::function<void(const std::string& ticket)> callback);
    void Send(const WwwCall& call, const platform::WebPairs& form, bool allowCancel);
    void TryLoginIntoExistingAccount(const std::string& ticket);
    void LinkAccount(const std::string& ticket);

    std::function<void()> _onSuccess;
};

} // namespace quelt

#pragma once

#include "platform/core/scene/Component.h"

#include <functional>
#include <nlohmann/json_fwd.hpp>

namespace platform {
class Button;
class InputField;
} // namespace platform

namespace quelt {

class Nav2Screen;

// An older screen to sign in on, with name and password. LoginStarter opens the one that players see.
class LoginV2 : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Nav2Screen> _screen;
    platform::Handle<platform::InputField> _loginInput;
    platform::Handle<platform::InputField> _passwordInput;
    platform::Handle<platform::Button> steamLoginButton;

    // Runs `onSuccess` once somebody is signed in. The next screen that is pushed takes the place of those
    // opened here, or of the one that asked when nothing had to be opened.
    static void Login(std::function<void()> onSuccess);

    void LoginClick();
    void CreateAccountClick();
    void SteamLoginClick();
    void ForgotPasswordClick();

    // Begins the session that the game server has granted. Throws when the reply grants none.
    static void LoggedIn(const nlohmann::ordered_json& reply, int screensToPop,
                         const std::function<void()>& onSuccess);

protected:
    void OnWake() override;

private:
    std::function<void()> _onSuccess;
};

} // namespace quelt

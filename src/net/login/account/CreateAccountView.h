#pragma once

#include "net/login/account/CreateAccountController.h"
#include "platform/core/scene/Component.h"

namespace platform {
class Button;
class Toggle;
} // namespace platform

namespace quelt {

class InfoPopupV2;
class InputStringView;

class CreateAccountView : public platform::Component, public ICreateAccountView {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Button> RegisterationBtn;
    platform::Handle<InputStringView> email;
    platform::Handle<InputStringView> username;
    platform::Handle<InputStringView> password;
    platform::Handle<platform::Toggle> emaailUpdatesToggle;
    platform::Handle<InfoPopupV2> infoPopup;

    std::string Email() const override;
    std::string Username() const override;
    std::string Password() const override;
    bool IsEmailToggleOn() const override;
    void SetScreen(CreateAccountScreenViewModel model) override;
    // Both buttons close the popup.
    void ShowInfoPopup(PopupMessage message) override;
};

} // namespace quelt

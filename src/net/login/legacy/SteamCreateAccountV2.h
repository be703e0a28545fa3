#pragma once

#include "platform/core/scene/Event.h"
#include "uikit/markup/UxmlCustomProcessor.h"

#include <string>

namespace platform {
class Button;
class InputField;
} // namespace platform

namespace quelt {

class Nav2Screen;

// Finds the parts of the game server's page for new accounts that the screen below deals with.
class CreateAccountUxmlProcessor : public UxmlCustomProcessor {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Event<platform::InputField&> AuthLoaded;
    platform::Event<platform::Button&> OkBtnLoaded;

    void ProcessElement(UxmlContext& context, platform::Object& object,
                        const pugi::xml_node& element) override;
};

// An older screen that makes an account for the owner of a store account, on a page of the game server.
class SteamCreateAccountV2 : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Nav2Screen> _screen;
    platform::Handle<CreateAccountUxmlProcessor> _uxmlProcessor;

    static void CreateAccount(const Nav2Screen& screen, std::string authTicket);

protected:
    void OnWake() override;

private:
    // The ticket travels with the page's form, unseen.
    void FillAuthTicket(platform::InputField& input) const;

    std::string _authTicket;
};

} // namespace quelt

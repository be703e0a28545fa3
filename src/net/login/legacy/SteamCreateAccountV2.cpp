#include "net/login/legacy/SteamCreateAccountV2.h"

#include "foundation/Text.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"
#include "shell/nav/Nav2Screen.h"

#include <pugixml.hpp>

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&SteamCreateAccountV2::_screen>("_screen")),
    Required(Field<&SteamCreateAccountV2::_uxmlProcessor>("_uxmlProcessor")),
};

} // namespace

const zub::MemberTable CreateAccountUxmlProcessor::Members{"CreateAccountUxmlProcessor",
                                                           &UxmlCustomProcessor::Members};
const zub::MemberTable SteamCreateAccountV2::Members{"SteamCreateAccountV2", &Component::Members, members};

void CreateAccountUxmlProcessor::ProcessElement(UxmlContext&, platform::Object& object,
                                                const pugi::xml_node& element) {
    const std::string_view name = element.attribute("name").value();
    const auto input = object.Get<platform::InputField>();
    if (input && zub::EqualsIgnoreCase(name, "steamauthticket")) AuthLoaded.Raise(*input);
    const auto button = object.Get<platform::Button>();
    if (button && zub::EqualsIgnoreCase(name, "okbutton")) OkBtnLoaded.Raise(*button);
}

void SteamCreateAccountV2::CreateAccount(const Nav2Screen& screen, std::string authTicket) {
    screen.NavManager->PushScreen("SteamCreateAccount", [authTicket](Nav2Screen&) {
        platform::Find<SteamCreateAccountV2>()->_authTicket = authTicket;
    });
}

void SteamCreateAccountV2::OnWake() {
    _uxmlProcessor->AuthLoaded.Add(*this, [this](platform::InputField& input) { FillAuthTicket(input); });
    _uxmlProcessor->OkBtnLoaded.Add(*this, [this](platform::Button& button) {
        button.OnClick.Add(*this, [this] { _screen->PopScreen(); });
    });
}

void SteamCreateAccountV2::FillAuthTicket(platform::InputField& input) const {
    input.SetText(_authTicket);
    input.SetInteractable(false);
    input.Place().SetLocalScale({0, 0, 0});
}

} // namespace quelt

/*
 * Turns clicked links into calls on the Nav2Screen that is found at that moment; without one the
 * click has no effect. Both handlers see the same link, but at most one acts, as the pop command
 * does not begin with the push command.
 */
#include "shell/nav/UxmlScreenCommandsHandler.h"

#include "platform/core/scene/SceneManager.h"
#include "shell/nav/Nav2Screen.h"
#include "uikit/markup/UxmlBrowser.h"

namespace quelt {

const zub::MemberTable UxmlScreenCommandsHandler::Members{"UxmlScreenCommandsHandler", &Component::Members};

void UxmlScreenCommandsHandler::OnWake() {
    auto& browser = Owner().Need<UxmlBrowser>();
    browser.ClickHandler.Add(this, [this](const std::string& link) { PushScreenClickHandler(link); });
    browser.ClickHandler.Add(this, [this](const std::string& link) { PopScreenClickHandler(link); });
}

void UxmlScreenCommandsHandler::PushScreenClickHandler(const std::string& link) {
    if (!link.starts_with(PushCommand)) return;
    // What follows the prefix is the scene name: "pushscreen:Store" opens "Store".
    if (const auto screen = platform::Find<Nav2Screen>()) screen->PushScreen(link.substr(PushCommand.size()));
}

void UxmlScreenCommandsHandler::PopScreenClickHandler(const std::string& link) {
    if (link != PopCommand) return;
    if (const auto screen = platform::Find<Nav2Screen>()) screen->PopScreen();
}

} // namespace quelt

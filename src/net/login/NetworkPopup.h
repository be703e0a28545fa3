#pragma once

#include "net/www/ZubNetworkExtensions.h"
#include "platform/core/scene/Component.h"

#include <functional>
#include <string>

namespace platform {
class Button;
class Label;
} // namespace platform

namespace quelt {

// Tells what the player waits for while the account screens ask the game server, and lets him call it off.
class NetworkPopup : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Button> cancelButton;
    platform::Handle<platform::Label> cancelButtonText;
    platform::Handle<platform::Label> titleText;

    // In seconds.
    int Timeout = 10;

    // One of the three is called, once, after the popup has closed; what was called off stays so, whatever
    // the server answers later.
    void SubmitOnce(const ZubNetworkRequest& request, std::string title,
                    ZubNetworkExtensions::Success onSuccess, ZubNetworkExtensions::Failure onFailure = {},
                    std::function<void()> onCancel = {});

private:
    void SetupScreen(std::string title, std::string cancelText, std::function<void()> onCancel);
    void Hide();
};

} // namespace quelt

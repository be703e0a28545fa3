#pragma once

#include "platform/core/scene/Component.h"

#include <functional>
#include <string>

namespace platform {
class Button;
class TextMesh;
} // namespace platform

namespace quelt {

// Offers to go somewhere else, or not. Its cancel button calls Cancel.
class NavigatePopup : public platform::Component {
public:
    using Action = std::function<void()>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> descriptionText;
    platform::Handle<platform::TextMesh> buttonText;
    platform::Handle<platform::Button> navigateButton;
    platform::Handle<platform::Button> cancelButton;

    // Shows it.
    void Setup(std::string description, std::string buttonText, Action onClick, Action onCancel = {});
    void Cancel();

private:
    Action _onCancel;
};

} // namespace quelt

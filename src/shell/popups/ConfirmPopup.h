#pragma once

#include "shell/popups/PopupBase.h"

#include <functional>

namespace platform {
class Button;
class TextMesh;
} // namespace platform

namespace quelt {

// Asks before something is done that the player may not want. Its buttons call DoAction with "ok" and
// "cancel"; both answers close it.
class ConfirmPopup : public PopupBase {
public:
    using Action = std::function<void()>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Button> buttonOk;
    platform::Handle<platform::Button> buttonCancel;
    platform::Handle<platform::TextMesh> description;

    void Init(std::string text, Action confirmAction, Action cancelAction = {});
    void InitPopup() override { ReturnHome(); }
    void DoAction(std::string actionType) override;

private:
    Action _confirmAction;
    Action _cancelAction;
};

} // namespace quelt

#pragma once

#include "shell/popups/PopupBase.h"

namespace platform {
class Button;
}

namespace quelt {

class BattleboardUIController;

// The menu of a running game. Its buttons call DoAction with "exit", "concede", "settings" and "gamelog".
class SettingsPopup : public PopupBase {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Button> exitButton, concedeButton;
    // Takes the place of the first one in games with clocks. May be missing.
    platform::Handle<platform::Object> exitRealtimeButton;
    // May be missing.
    platform::Handle<platform::Object> bugReporterPrefab;
    platform::Handle<BattleboardUIController> uiController;

    using PopupBase::ShowInstantly;
    // Who cannot concede once cannot do so in this game any more.
    void ShowInstantly(bool canConcede);
    void DoAction(std::string actionType) override;
    void ShowBugReporter();

private:
    void AskToConcede();
};

} // namespace quelt

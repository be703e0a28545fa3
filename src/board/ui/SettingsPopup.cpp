/*
 * Runs the menu of a game in progress. DoAction takes a button's word in any case of letters,
 * ignores it while clicks are not allowed, and passes leaving, conceding and opening the log on to
 * uiController. Conceding goes through the controller's confirmPopup first, so DoAction never
 * concedes by itself.
 */
#include "board/ui/SettingsPopup.h"

#include "board/BattleboardUIController.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/Button.h"
#include "shell/popups/ConfirmPopup.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&SettingsPopup::exitButton>("exitButton")),
    Required(Field<&SettingsPopup::concedeButton>("concedeButton")),
    Field<&SettingsPopup::exitRealtimeButton>("exitRealtimeButton"),
    Field<&SettingsPopup::bugReporterPrefab>("bugReporterPrefab"),
    Required(Field<&SettingsPopup::uiController>("uiController")),
    platform::Operation<&SettingsPopup::ShowBugReporter>("ShowBugReporter"),
};

} // namespace

const zub::MemberTable SettingsPopup::Members{"SettingsPopup", &PopupBase::Members, members};

void SettingsPopup::ShowInstantly(bool canConcede) {
    ShowInstantly();
    // Only ever switched off here: a later call with true leaves the button as it is.
    if (!canConcede) concedeButton->SetInteractable(false);
}

void SettingsPopup::DoAction(std::string actionType) {
    const auto log = zub::ZubLogger::GetLog("battleboard");
    if (!clickAllowed) return log->LogWarning("click is not allowed yet!");
    const std::string action = zub::ToLower(actionType);
    if (action == "exit") return uiController->BackClick();
    if (action == "concede") return AskToConcede();
    // An unknown word stops here, before the menu is hidden, so the menu stays open.
    if (action != "settings" && action != "gamelog")
        return log->LogWarning("action [" + actionType + "] is not allowed");
    HideInstantly();
    if (action == "gamelog") return uiController->ShowGameLog();
    log->LogWarning("settings is not imlemented yet");
}

void SettingsPopup::AskToConcede() {
    // The answer comes later, perhaps when this popup is gone, hence the handle. Until then the
    // menu stays open, and without a confirmation it is not hidden.
    const auto concede = [self = platform::Handle<SettingsPopup>(this)] {
        if (!self) return;
        self->HideInstantly();
        self->uiController->ConcedeClick();
    };
    uiController->confirmPopup->Init("Are you sure you want to concede?", concede);
    uiController->confirmPopup->ShowInstantly();
}

void SettingsPopup::ShowBugReporter() {
    platform::Copy(bugReporterPrefab);
    HideInstantly();
}

} // namespace quelt

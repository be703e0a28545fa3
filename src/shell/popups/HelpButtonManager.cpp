/*
 * Opens a shared help popup from a button, and removes the button once its setting says that the
 * help is no longer wanted. A click fills the popup with this button's texts and hands it an
 * action that leads to Confirm. Confirm stores the choice under prefsKey, and LeaveWhenUnwanted
 * reads it back, both then and when the component wakes.
 */
#include "shell/popups/HelpButtonManager.h"

#include "foundation/KeyValueStore.h"
#include "foundation/Logging.h"
#include "foundation/Settings.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/ui/Button.h"
#include "platform/ui/Toggle.h"
#include "shell/popups/HelpMessagePopup.h"

using platform::Handle;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&HelpButtonManager::helpMessagePopup>("helpMessagePopup"),
    Field<&HelpButtonManager::prefsKey>("prefsKey"),
    Field<&HelpButtonManager::helpTitle>("helpTitle"),
    Field<&HelpButtonManager::helpMessage>("helpMessage"),
    Field<&HelpButtonManager::checkboxLabel>("checkboxLabel"),
    platform::Operation<&HelpButtonManager::OnClick>("OnClick"),
};

// Popups are inactive until they are shown.
Handle<HelpMessagePopup> findPopup() {
    // Scenes and their roots are searched in order and the first match wins, so a second popup
    // further on is not reached.
    for (const auto& scene : platform::SceneManager::Current().Scenes())
        for (const auto& root : scene->Roots())
            if (const auto popup = root->InChildren<HelpMessagePopup>(platform::Search::All)) return popup;
    return {};
}

} // namespace

const zub::MemberTable HelpButtonManager::Members{"HelpButtonManager", &Component::Members, members};

void HelpButtonManager::OnWake() {
    if (const auto button = Owner().Get<platform::Button>())
        button->OnClick.Add(*this, [this] { OnClick(); });
    LeaveWhenUnwanted();
}

// Any stored value above 0 destroys the whole object, not just this component. Without a key there
// is nothing to look up, so the button stays and an error is logged.
void HelpButtonManager::LeaveWhenUnwanted() {
    if (prefsKey.empty())
        zub::ZubLogger::LogError("[HelpButtonManager] " + Owner().Name() + " is not inited");
    else if (zub::Settings::Plain().GetInt(prefsKey) > 0)
        Owner().Destroy();
}

void HelpButtonManager::OnClick() {
    // The popup found is kept in the field, so later clicks search again only if the handle has
    // become empty.
    if (!helpMessagePopup) helpMessagePopup = findPopup();
    if (!helpMessagePopup) {
        zub::ZubLogger::LogError("[HelpButtonManager] null ref HelpMessagePopup");
        return;
    }
    helpMessagePopup->SetTitle(helpTitle);
    helpMessagePopup->SetDescription(helpMessage);
    helpMessagePopup->SetCheckboxLable(checkboxLabel);
    // It may still be ticked for another help.
    helpMessagePopup->checkbox->SetOnQuietly(false);
    helpMessagePopup->SetButton(
        "OK", [self = Handle<HelpButtonManager>(this)](bool isChecked) { self->Confirm(isChecked); });
    helpMessagePopup->ShowInstantly();
}

// The setting must be written before LeaveWhenUnwanted reads it: a ticked box stores 1 and the
// button goes, an unticked one stores 0 and it stays.
void HelpButtonManager::Confirm(bool isUnwanted) {
    zub::Settings::Plain().SetInt(prefsKey, isUnwanted ? 1 : 0);
    helpMessagePopup->HideInstantly();
    LeaveWhenUnwanted();
}

} // namespace quelt

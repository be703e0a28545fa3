/*
 * Adds a check box to a message popup and passes its state on when the button is pressed.
 * SetButton sets the label and the action together. The action has to close the popup if it should
 * go, as nothing here hides it.
 */
#include "shell/popups/HelpMessagePopup.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Toggle.h"
#include "shell/widgets/ButtonWithTextMesh.h"

using platform::Operation;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&HelpMessagePopup::checkboxLabel>("checkboxLabel")),
    Required(Field<&HelpMessagePopup::checkbox>("checkbox")),
    Operation<&HelpMessagePopup::SetCheckboxLable>("SetCheckboxLable"),
    Operation<&HelpMessagePopup::SetButtonText>("SetButtonText"),
};

} // namespace

const zub::MemberTable HelpMessagePopup::Members{"HelpMessagePopup", &MessagePopup::Members, members};

void HelpMessagePopup::SetCheckboxLable(std::string text) {
    checkboxLabel->SetText(std::move(text));
}

void HelpMessagePopup::SetButton(std::string text, Action action) {
    SetButtonText(std::move(text));
    SetButtonAction(std::move(action));
}

void HelpMessagePopup::SetButtonText(std::string text) {
    button->SetText(std::move(text));
}

// The box is read at the moment of the press, so the action gets the player's last choice. Without
// an action the press does nothing.
void HelpMessagePopup::PressButton() {
    // A copy: the action may explain the next thing.
    if (const Action action = _buttonAction) action(checkbox->IsOn());
}

} // namespace quelt

/*
 * Offers one destination and a way to decline it. Setup binds the first action to the navigate
 * button, keeps the second for Cancel and then shows the object. Either choice hides the object
 * before its action runs, so an action that calls Setup again leaves the popup visible.
 */
#include "shell/popups/NavigatePopup.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/TextMesh.h"
#include "uikit/input/FlexEvents.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

// The code here does not read cancelButton, so it may be absent; Cancel is reached by its name in
// this table.
const zub::Member members[] = {
    Required(Field<&NavigatePopup::descriptionText>("descriptionText")),
    Required(Field<&NavigatePopup::buttonText>("buttonText")),
    Required(Field<&NavigatePopup::navigateButton>("navigateButton")),
    Field<&NavigatePopup::cancelButton>("cancelButton"),
    platform::Operation<&NavigatePopup::Cancel>("Cancel"),
};

} // namespace

const zub::MemberTable NavigatePopup::Members{"NavigatePopup", &Component::Members, members};

void NavigatePopup::Setup(std::string description, std::string text, Action onClick, Action onCancel) {
    descriptionText->SetText(std::move(description));
    buttonText->SetText(std::move(text));
    FlexEvents::SetAction(navigateButton->OnClick, [this, onClick = std::move(onClick)] {
        Owner().SetActive(false);
        if (onClick) onClick();
    });
    // Replaced at each Setup, even by the empty default, so the cancel action of an earlier use
    // cannot run for this one.
    _onCancel = std::move(onCancel);
    Owner().SetActive(true);
}

void NavigatePopup::Cancel() {
    Owner().SetActive(false);
    // A copy: the action may set the popup up anew.
    if (const Action onCancel = _onCancel) onCancel();
}

} // namespace quelt

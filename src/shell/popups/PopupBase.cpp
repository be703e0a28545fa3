/*
 * Opens and closes a popup, puts it back in its place each time, and accepts clicks only after a
 * short pause. ShowInstantly and HideInstantly lead to PopupOpened and PopupClosed, and Close goes
 * straight to the latter.
 */
#include "shell/popups/PopupBase.h"

#include "platform/core/scene/Object.h"
#include "shell/popups/PopupsManager.h"

using platform::Operation;
using zub::Field;

namespace quelt {

namespace {

constexpr double clickPause = 0.1;

const zub::Member members[] = {
    Field<&PopupBase::defaultLocalPosition>("defaultLocalPosition"),
    Field<&PopupBase::isBlocker>("isBlocker"),
    Operation<&PopupBase::ShowInstantly>("ShowInstantly"),
    Operation<&PopupBase::HideInstantly>("HideInstantly"),
    Operation<&PopupBase::Close>("Close"),
    Operation<&PopupBase::DoAction>("DoAction"),
};

} // namespace

const zub::MemberTable PopupBase::Members{"PopupBase", &UIBase::Members, members};

void PopupBase::ReturnHome() {
    // It may be asked to before it has ever woken.
    if (!scenePlace_) scenePlace_ = Box().AnchoredPosition();
    // A zero vector counts as not given; the popup then returns to the anchored position
    // remembered at the first call.
    if (defaultLocalPosition == platform::Vector3{})
        Box().SetAnchoredPosition(*scenePlace_);
    else
        Place().SetLocalPosition(defaultLocalPosition);
}

void PopupBase::ShowInstantly() {
    Owner().SetActive(true);
    Group().SetAlpha(1);
    Group().IsInteractable = true;
    PopupOpened();
}

void PopupBase::HideInstantly() {
    if (!IsAlive()) return;
    Owner().SetActive(false);
    PopupClosed();
}

void PopupBase::PopupClosed() {
    if (!IsAlive()) return;
    ReturnHome();
    clickAllowed = false;
    // A pending call would otherwise allow clicks on the closed popup.
    Cancel<&PopupBase::AllowClick>();
    ResetPopup();
    Owner().SetActive(false);
    // Comes last because Forget may open the next popup at once, and this one should be reset and
    // hidden by then.
    if (popupsManager) popupsManager->Forget(*this);
}

void PopupBase::PopupOpened() {
    ReturnHome();
    // A call left from an earlier opening would cut the new pause short.
    Cancel<&PopupBase::AllowClick>();
    Schedule<&PopupBase::AllowClick>(clickPause);
}

void PopupBase::DoAction(std::string) {}

} // namespace quelt

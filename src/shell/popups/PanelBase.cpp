/*
 * Shows a panel at once or by a fade, hides it, and holds clicks back for a moment after it opens.
 * A fade that runs to its end goes on into ShowInstantly, so both ways in reach PanelOpened, which
 * schedules AllowClick. PanelClosed takes the permission back and locks the group until the next
 * showing.
 */
#include "shell/popups/PanelBase.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"

using platform::CanvasGroup;
using platform::Operation;

namespace quelt {

namespace {

constexpr double clickPause = 0.1;

} // namespace

// The name ShowSmoothly leads to FadeIn, which takes the time alone and leaves setActive at true.
const zub::Member PanelBase::members_[] = {
    Operation<&PanelBase::ShowInstantly>("ShowInstantly"),
    Operation<&PanelBase::FadeIn>("ShowSmoothly"),
    Operation<&PanelBase::HideInstantly>("HideInstantly"),
    Operation<&PanelBase::DoAction>("DoAction"),
};
const zub::MemberTable PanelBase::Members{"PanelBase", &UIBase::Members, members_};

void PanelBase::ShowInstantly() {
    Owner().SetActive(true);
    Group().SetAlpha(1);
    // Drops the lock that a fade or an earlier closing has left.
    lock_ = {};
    Group().IsInteractable = true;
    PanelOpened();
}

void PanelBase::ShowSmoothly(float time, bool setActive) {
    Logger->Log("this.inHideProcess = {0}", inHideProcess ? "True" : "False");
    if (setActive) Owner().SetActive(true);
    if (!Owner().IsActive()) return;
    // An earlier fade must not go on changing the same alpha, or end first and open the panel too
    // soon.
    fade_.Kill();
    lock_ = Group().Lock();
    Group().IsInteractable = true;
    Group().SetAlpha(0);
    // The panel may be gone when the fade ends, hence the handle and its check. PanelOpened is
    // called only then, not when the fade starts.
    fade_ = platform::Animate(platform::Change(Group(), &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 1.f),
                              time, {.OnEnd = [self = platform::Handle<PanelBase>(this)] {
                                  if (self) self->ShowInstantly();
                              }});
}

void PanelBase::HideInstantly() {
    // Else it would come back when the fade ends.
    fade_.Kill();
    Owner().SetActive(false);
    Group().SetAlpha(0);
    PanelClosed();
    inHideProcess = false;
}

void PanelBase::PanelOpened() {
    Logger->Log("[PanelOpened] gameObject.name = {0}", Owner().Name());
    Cancel<&PanelBase::AllowClick>();
    Schedule<&PanelBase::AllowClick>(clickPause);
}

void PanelBase::PanelClosed() {
    // Without this, a panel closed during the pause would be unlocked while it is hidden.
    Cancel<&PanelBase::AllowClick>();
    panelClickAllowed = false;
    lock_ = Group().Lock();
}

void PanelBase::DoAction(std::string) {}

void PanelBase::AllowClick() {
    panelClickAllowed = true;
    lock_ = {};
    Group().IsInteractable = true;
}

} // namespace quelt

/*
 * Makes an animation that lasts until the player confirms or the time runs out. CreateAnim wraps
 * WaitRoutine, which shows okButton, gives the scroller a queue of its own and locks
 * disableButtons, then looks once a frame whether it may go on. The button's active state is the
 * signal between the two sides: EndWait switches it off, and the loop ends.
 */
#include "board/ui/RevealWait.h"

#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Input.h"
#include "platform/ui/Selectable.h"
#include "uikit/anim/Animations.h"
#include "uikit/anim/ZubAnimController.h"
#include "uikit/cards/ZubBaseScroller.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&RevealWait::okButton>("okButton")),   Required(Field<&RevealWait::scroller>("scroller")),
    Field<&RevealWait::disableButtons>("disableButtons"), Field<&RevealWait::duration>("duration"),
    platform::Operation<&RevealWait::EndWait>("EndWait"),
};

} // namespace

const zub::MemberTable RevealWait::Members{"RevealWait", &Component::Members, members};

void RevealWait::OnWake() {
    okButton->SetActive(false);
}

AnimPtr RevealWait::CreateAnim() {
    return Animations::Coroutine(*this, [this] { return WaitRoutine(); });
}

zub::Routine RevealWait::WaitRoutine() {
    okButton->SetActive(true);
    const double start = zub::Clock::Current().RealTime();
    // Removes a queue left from an earlier wait before the new one takes its place.
    DropPrivateQueue();
    animController = Owner().Add<ZubAnimController>();
    animController->IsPrimary = false;
    animHelper.controller = animController;
    scroller->animController = animHelper;
    SetButtonsInteractable(false);
    // With a duration of 15, a wait begun at 100 goes on up to and including 115 and ends by
    // itself after that.
    while (okButton->IsActiveSelf() && zub::Clock::Current().RealTime() - start <= duration) {
        if (platform::Input::KeysFor(Owner()).WentDown(platform::Key::Return)) EndWait();
        co_await zub::NextFrame();
    }
    SetButtonsInteractable(true);
    okButton->SetActive(false);
}

void RevealWait::EndWait() {
    // Without it the helpers find the board's queue again.
    DropPrivateQueue();
    okButton->SetActive(false);
}

void RevealWait::DropPrivateQueue() {
    if (animController) animController->Remove();
}

void RevealWait::SetButtonsInteractable(bool isInteractable) {
    for (const auto& button : disableButtons) button->SetInteractable(isInteractable);
}

} // namespace quelt

/*
 * Turns a long press into one event. Pressing starts the count and shows the popup, OnFrame adds
 * up time and fills the progress image, and releasing or cancelling fades the popup out. The flags
 * hold_ and over_ together decide the button's colour.
 */
#include "shell/device/NextGameButtonManager.h"

#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"

using platform::CanvasGroup;
using platform::PointerRecord;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

using This = NextGameButtonManager;

const zub::Member members[] = {
    Required(Field<&This::buttonImage>("buttonImage")),
    Required(Field<&This::button>("button")),
    Field<&This::holdToClickTime>("holdToClickTime"),
    Required(Field<&This::popup>("popup")),
    Required(Field<&This::progressImage>("progressImage")),
    Field<&This::fillGradient>("fillGradient"),
    Field<&This::onFullHold>("onFullHold"),
};

} // namespace

const zub::MemberTable NextGameButtonManager::Members{"NextGameButtonManager", &Component::Members, members};

void NextGameButtonManager::OnPointerDown(PointerRecord&) {
    // A fade still running from the last release would go on dimming the popup during the new
    // hold.
    fadeTweener_.Kill();
    holdProgress_ = 0;
    popup->SetAlpha(1);
    hold_ = true;
    buttonImage->SetColor(button->Colors.Pressed);
}

void NextGameButtonManager::OnFrame() {
    if (!hold_) return;
    holdProgress_ += static_cast<float>(zub::Clock::Current().FrameTime());
    // The fill is capped at 1, while t may run past it.
    const float t = holdProgress_ / holdToClickTime, filled = std::min(1.f, t);
    progressImage->SetFillAmount(filled);
    progressImage->SetColor(fillGradient.At(filled));
    // The time must be exceeded: with a hold time of 1 and frames of 0.25, the fourth reaches
    // exactly 1 and the fifth raises the event.
    if (t <= 1) return;
    // Ends the count, so holding on does not raise the event again before a new press.
    hold_ = false;
    onFullHold.Raise();
}

void NextGameButtonManager::OnPointerUp(PointerRecord&) {
    fadeTweener_.Kill();
    fadeTweener_ = Animate(Change(*popup, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 0.f), 1,
                           {.Ease = platform::Ease::InExpo});
    hold_ = false;
    buttonImage->SetColor(over_ ? button->Colors.Highlighted : button->Colors.Normal);
}

void NextGameButtonManager::OnPointerEnter(PointerRecord&) {
    over_ = true;
    buttonImage->SetColor(button->Colors.Highlighted);
}

void NextGameButtonManager::OnPointerExit(PointerRecord&) {
    over_ = false;
    // Leaving does not end the hold, so the pressed colour stays while it runs.
    buttonImage->SetColor(hold_ ? button->Colors.Pressed : button->Colors.Normal);
}

} // namespace quelt

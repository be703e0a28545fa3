/*
 * Shows a count as text and as a filled bar. Initialize sets the starting numbers, and
 * UpdateProgress then runs both from the present state to a new target.
 */
#include "campaign/tutorial/board/FilledTextEffect.h"

#include "foundation/Format.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextMesh.h"
#include "uikit/anim/Animations.h"

#include <cmath>

namespace quelt {

using platform::Blend;
using platform::Required;
using zub::Field;

namespace {

using This = FilledTextEffect;

const zub::Member members[] = {
    Required(Field<&This::titleText>("titleText")),
    Required(Field<&This::progressImage>("progressImage")),
    Field<&This::animationTime>("animationTime"),
    Field<&This::selfInverse>("selfInverse"),
};

} // namespace

const zub::MemberTable This::Members{"FilledTextEffect", &Component::Members, members};

// The cast keeps the fraction that whole numbers would lose: 3 of 10 gives 0.3, or 0.7 when
// inverse. `max` must not be 0.
float This::Share(int target, int max) const {
    const float share = static_cast<float>(target) / static_cast<float>(max);
    return selfInverse ? std::abs(1 - share) : share;
}

void This::ShowText() {
    titleText->SetText(zub::Format("{0}/{1}", currentValue_, maxValue_));
}

// The text changes at the call, but the bar only when the returned animation runs.
AnimPtr This::Initialize(int target, int max) {
    currentValue_ = target;
    maxValue_ = max;
    ShowText();
    return Animations::Action([bar = progressImage, share = Share(target, max)] {
        if (bar) bar->SetFillAmount(share);
    });
}

// The starts of number and bar are read at the call, not when the animation plays. `max` affects
// the bar alone.
AnimPtr This::UpdateProgress(int target, int max) {
    const auto count = [self = platform::Handle<This>(this), from = currentValue_, target,
                        bar = progressImage->FillAmount(), share = Share(target, max)](float progress) {
        // The animation can outlive the counter, so the handle is checked at each step.
        if (!self) return;
        self->progressImage->SetFillAmount(Blend(bar, share, progress));
        // Rounded to the nearest whole number: halfway from 5 to 2 is 3.5, shown as 4.
        self->currentValue_ = static_cast<int>(
            std::lround(Blend(static_cast<float>(from), static_cast<float>(target), progress)));
        self->ShowText();
    };
    return Animations::Animate(animationTime, count);
}

} // namespace quelt

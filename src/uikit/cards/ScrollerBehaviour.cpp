/*
 * Builds a scroll as a sequence: an optional animation before, the scroll itself, and an optional
 * one after. Scroll only returns this sequence; the two single-step operations also hand it to
 * animController.
 */
#include "uikit/cards/ScrollerBehaviour.h"

#include "uikit/anim/Animations.h"
#include "uikit/anim/ZubAnimController.h"
#include "uikit/cards/ScrollerExtensions.h"

using platform::Handle;
using platform::Operation;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&ScrollerBehaviour::animController>("animController"),
    Field<&ScrollerBehaviour::animTime>("animTime"),
    Operation<&ScrollerBehaviour::ScrollPlusOne>("ScrollPlusOne"),
    Operation<&ScrollerBehaviour::ScrollMinusOne>("ScrollMinusOne"),
};

} // namespace

const zub::MemberTable ScrollerBehaviour::Members{"ScrollerBehaviour", &Component::Members, members};

AnimPtr ScrollerBehaviour::Scroll(Handle<ZubBaseScroller> scroller, int delta) {
    Handle<ScrollerBehaviour> self = this;
    std::vector<AnimPtr> steps{Animations::Empty()};
    // Whether this step exists is settled now, but which animation it plays is read when its turn
    // comes.
    if (PreScrollAnimation) steps.push_back(Animations::Defer([self] { return self->PreScrollAnimation; }));
    // Deferred, so the target is worked out from the position at that time. Of two scrolls by 1
    // built at position 0, the second still goes on to 2 if the first has run before it.
    steps.push_back(Animations::Defer(
        [self, scroller, delta] { return ScrollerExtensions::Scroll(*scroller, delta, self->animTime); }));
    if (PostScrollAnimation) steps.push_back(Animations::Defer([self] { return self->PostScrollAnimation; }));
    return Animations::Sequential(std::move(steps));
}

void ScrollerBehaviour::ScrollPlusOne(Handle<ZubBaseScroller> scroller) {
    animController->Add(Scroll(scroller, 1));
}

void ScrollerBehaviour::ScrollMinusOne(Handle<ZubBaseScroller> scroller) {
    animController->Add(Scroll(scroller, -1));
}

} // namespace quelt

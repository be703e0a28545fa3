/*
 * Holds the queue with a routine that shows some objects and then checks them once per frame. It
 * ends when one of them is no longer active or when duration has passed; both ways lead through
 * the same hiding and the same onHide event.
 */
#include "uikit/anim/ZubWaitUntilClickAnim.h"

#include "platform/core/scene/Object.h"
#include "uikit/anim/ActionAnims.h"
#include "uikit/anim/AnimClock.h"

#include <algorithm>

using platform::Handle;
using platform::Object;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&ZubWaitUntilClickAnim::duration>("duration"),
    Field<&ZubWaitUntilClickAnim::show>("show"),
    Field<&ZubWaitUntilClickAnim::showGroup>("showGroup"),
    Field<&ZubWaitUntilClickAnim::onHide>("onHide"),
};

} // namespace

const zub::MemberTable ZubWaitUntilClickAnim::Members{"ZubWaitUntilClickAnim", &ZubAnim::Members, members};

AnimPtr ZubWaitUntilClickAnim::CreateAnim() {
    // The routine works on this component's fields as they are when it runs, not on copies.
    return std::make_shared<CoroutineAnim>(*this, [this] { return Wait(); });
}

zub::Routine ZubWaitUntilClickAnim::Wait() {
    // Must come before the loop: objects that are still hidden would end the wait at its first
    // check.
    SetShown(true);
    double end = AnimClock::Now() + duration;
    while (IsShown() && !AnimClock::IsReached(end)) co_await zub::NextFrame();
    // Hiding one object is enough to end the wait, so the rest are hidden here.
    SetShown(false);
    onHide.Raise();
}

// An empty show is passed over, but an empty handle in showGroup counts as hidden. With neither
// show nor group the result is true, and the wait lasts for the full duration.
bool ZubWaitUntilClickAnim::IsShown() const {
    return (!show || show->IsActive()) &&
           std::all_of(showGroup.begin(), showGroup.end(),
                       [](const Handle<Object>& object) { return object && object->IsActive(); });
}

void ZubWaitUntilClickAnim::SetShown(bool isShown) {
    if (show) show->SetActive(isShown);
    for (const Handle<Object>& object : showGroup)
        if (object) object->SetActive(isShown);
}

} // namespace quelt

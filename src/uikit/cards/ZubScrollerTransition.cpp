/*
 * Matches a card's move between two scrollers against two lists, and plays an animation for the
 * card through a sequence buffer. IsApplicable only answers whether the move fits; Apply does not
 * ask it again, so that check belongs before the call.
 */
#include "uikit/cards/ZubScrollerTransition.h"

#include "uikit/anim/SeqAnim.h"
#include "uikit/anim/ZubAnim.h"
#include "uikit/cards/ZubBaseScroller.h"

#include <algorithm>

using platform::Handle;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&ZubScrollerTransition::fromScroller>("fromScroller"),
    Field<&ZubScrollerTransition::toScroller>("toScroller"),
    Field<&ZubScrollerTransition::endTransition>("endTransition"),
    Field<&ZubScrollerTransition::anim>("anim"),
    Field<&ZubScrollerTransition::targetParameter>("targetParameter"),
    Field<&ZubScrollerTransition::finalScrollTime>("finalScrollTime"),
};

} // namespace

const zub::MemberTable ZubScrollerTransition::Members{"ZubScrollerTransition", &Component::Members, members};

bool ZubScrollerTransition::Contains(const Scrollers& list, Handle<ZubBaseScroller> scroller) {
    // An empty list fits a null scroller too; a list with entries fits null only if it holds one.
    return list.empty() || std::find(list.begin(), list.end(), scroller) != list.end();
}

bool ZubScrollerTransition::IsApplicable(Handle<ZubBaseScroller> from, Handle<ZubBaseScroller> to) {
    return Contains(fromScroller, from) && Contains(toScroller, to);
}

void ZubScrollerTransition::Apply(Handle<platform::Object> card, std::shared_ptr<SeqAnim> buffer) {
    // The card is handed over here because the callback below carries none: it only plays anim,
    // which it looks up through this when it runs.
    if (!targetParameter.empty()) anim->SetObjectParameter(targetParameter, card);
    anim->controller.Buffer(std::move(buffer), [this] { anim->PlayAnim(); });
}

} // namespace quelt

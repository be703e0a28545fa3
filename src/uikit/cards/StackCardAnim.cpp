/*
 * Moves cards of a zone under others, or back among the top cards, and cuts the zone's list down
 * to those on top. The order in Start matters: the callback fills mMoves through SetCard, parents
 * are checked, the list is replaced, and then the slots are asked for, since they follow from the
 * new list. Tick and IsEnded pass on to one TransformAnim for each move; End hides the covered
 * cards and has the zone refreshed.
 */
#include "uikit/cards/StackCardAnim.h"

#include "foundation/Errors.h"
#include "platform/core/scene/Object.h"
#include "uikit/anim/TransformAnim.h"
#include "uikit/cards/ZubBaseScroller.h"

#include <algorithm>

using platform::Handle;
using platform::Object;

namespace quelt {

StackCardAnim::StackCardAnim(Handle<ZubBaseScroller> scroller, std::function<void(StackCardAnim&)> calc)
    : scroller_(scroller), mCalc(std::move(calc)) {}

void StackCardAnim::SetCard(Handle<Object> target, Handle<Object> master) {
    mMoves.push_back({target, master, nullptr});
}

void StackCardAnim::Start() {
    if (mCalc) mCalc(*this);
    // Goes before CheckParents, which dereferences each target.
    std::erase_if(mMoves, [](const StackMove& move) { return !move.target; });
    // Throws while the zone's list is still as it was.
    CheckParents();
    KeepTopCards();
    const ZubBaseScroller::ElementList& cards = scroller_->elements();
    for (const Handle<Object>& card : cards) card->SetActive(true);
    const std::vector<TransformStruct> slots = scroller_->GetLocs();
    // Stays true when all cards are in place already, or when there are no moves; IsEnded then
    // answers true at once.
    mNoMoveRequired = true;
    for (StackMove& move : mMoves) {
        // A covered card has no slot of its own, so it heads for that of its master. A master that
        // is itself covered, or was not passed to SetCard as a target, is not in the list and ends
        // in the error below.
        const Handle<Object>& top = move.master ? move.master : move.target;
        auto index = static_cast<int>(std::find(cards.begin(), cards.end(), top) - cards.begin());
        if (index == scroller_->Count())
            throw zub::InvalidOperationError(top->Name() + " is no top card of " + scroller_->Owner().Name());
        move.transformAnim =
            std::make_shared<TransformAnim>(move.target, slots[index].Translate(childDelta), animTime);
        move.transformAnim->Start();
        mNoMoveRequired &= move.transformAnim->IsAtDestination();
    }
}

void StackCardAnim::CheckParents() const {
    for (const StackMove& move : mMoves) {
        Handle<Object> parent = move.target->Parent();
        if (parent == &scroller_->Owner()) continue;
        throw zub::InvalidOperationError(move.target->Name() + " does not belong to " +
                                         scroller_->Owner().Name() + " instead " +
                                         (parent ? parent->Name() : "nothing"));
    }
}

// The zone's list becomes the top cards, those that it had first.
void StackCardAnim::KeepTopCards() {
    ZubBaseScroller::ElementList cards = scroller_->elements(), tops;
    for (const StackMove& move : mMoves)
        if (!move.master) tops.push_back(move.target);
    auto holds = [](const ZubBaseScroller::ElementList& list, const Handle<Object>& card) {
        return std::find(list.begin(), list.end(), card) != list.end();
    };
    // With A, B, C in the zone and D, C on top, D is appended, then A and B go, which leaves C, D.
    // A card told twice is still added once.
    for (const Handle<Object>& card : tops)
        if (!holds(cards, card)) cards.push_back(card);
    std::erase_if(cards, [&](const Handle<Object>& card) { return !holds(tops, card); });
    scroller_->SetElements(std::move(cards));
    // The shorter list can leave scrollLoc past its end. This comes after SetElements so that the
    // limit is that of the new list, and before Start reads the slots.
    scroller_->scrollLoc = std::min(scroller_->scrollLoc, scroller_->MaxScrollLoc());
}

void StackCardAnim::Tick() {
    for (const StackMove& move : mMoves) move.transformAnim->Tick();
}

bool StackCardAnim::IsEnded() {
    return mNoMoveRequired || std::all_of(mMoves.begin(), mMoves.end(), [](const StackMove& move) {
               return move.transformAnim->IsEnded();
           });
}

void StackCardAnim::End() {
    for (const StackMove& move : mMoves)
        if (move.master && move.target) move.target->SetActive(false);
    scroller_->PostRefresh();
}

} // namespace quelt

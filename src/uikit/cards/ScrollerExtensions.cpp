/*
 * Builds the animations that scroll, refill and exchange the cards of zones. Scroll, Refresh and
 * Move go through rearrange, which stores the new list and position in the zone while the
 * animation is being built; the cards follow when it plays. AddWithAnimation instead stores its
 * list at the end. MoveWithAnimation sends cards one by one and refreshes both zones at each step,
 * with a Transfer as the shared state.
 */
#include "uikit/cards/ScrollerExtensions.h"

#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "platform/core/scene/Object.h"
#include "uikit/anim/Animations.h"
#include "uikit/anim/ComplexAnim.h"
#include "uikit/input/FlexEventTrigger.h"

#include <algorithm>

using platform::Handle;
using platform::Object;

namespace quelt::ScrollerExtensions {

namespace {

using Records = std::vector<ScrollerInfoItem>;

int countOf(const ElementList& list) {
    return static_cast<int>(list.size());
}

// The moves are made as they start, from where the cards are then.
AnimPtr moveToSlots(ElementList els, Records records, float animTime) {
    // Holds its own copies, since it runs after the caller has returned. There may be more records
    // than cards, as in AddWithAnimation, but there must not be fewer.
    return Animations::Defer([els = std::move(els), records = std::move(records), animTime] {
        std::vector<AnimPtr> moves;
        for (std::size_t i = 0; i < els.size(); ++i)
            if (els[i]) moves.push_back(Animations::TransformAnim(*els[i], animTime, records[i].Loc));
        return Animations::Parallel(std::move(moves));
    });
}

void enableEvents(const ElementList& els, const Records& records) {
    for (std::size_t i = 0; i < els.size(); ++i) {
        Handle<FlexEventTrigger> trigger = els[i] ? els[i]->Get<FlexEventTrigger>() : nullptr;
        if (trigger) trigger->eventsEnabled = records[i].IsInView;
    }
}

AnimPtr rearrange(ZubBaseScroller& src, float animTime, const ElementList& els, int scrollPos,
                  bool raisesEvent) {
    Records records = src.GetScrollerInfo(countOf(els), scrollPos);
    src.SetElements(els);
    // List and position change before anything plays, so another change built in the meantime
    // starts from the new state.
    src.scrollLoc = scrollPos;
    auto finish = [zone = Handle<ZubBaseScroller>(src), els, records, raisesEvent] {
        enableEvents(els, records);
        if (raisesEvent) zone->PostRefreshEvent.Raise();
        UpdateScrollButtons(*zone);
    };
    // Events and buttons are updated after the moves, so cards take on their new state only once
    // they have reached their slots.
    return Animations::Concat(moveToSlots(els, records, animTime), Animations::Action(finish));
}

void append(ElementList& list, const ElementList& more) {
    list.insert(list.end(), more.begin(), more.end());
}

ElementList without(ElementList list, const ElementList& gone) {
    std::erase_if(list, [&gone](const Handle<Object>& card) {
        return std::find(gone.begin(), gone.end(), card) != gone.end();
    });
    return list;
}

// Cards on their way from one zone to another.
struct Transfer {
    Handle<ZubBaseScroller> Source;
    Handle<ZubBaseScroller> Destination;
    // Cards not yet sent, in the order of sending.
    ElementList Remaining;
    // The source's cards without those sent, and the destination's with those arrived. A card on
    // its way is in neither list.
    ElementList SourceCards;
    ElementList DestinationCards;
    std::function<AnimPtr(Handle<Object>)> Generate;
    float ScrollerTime = 0;
    // It owns this record through its callbacks.
    std::weak_ptr<ComplexAnim> Group;
    // Fixed places in the group whose animation is replaced whenever a card leaves or arrives.
    std::shared_ptr<ComplexAnimItem> SourceRefresh;
    std::shared_ptr<ComplexAnimItem> DestinationRefresh;
};

// Refresh stores the grown list in the destination and scrolls it to its last position, where the
// new card lies at the end of the list.
void arrive(Transfer& transfer, Handle<Object> card) {
    transfer.DestinationCards.push_back(card);
    int end = transfer.Destination->GetMaxScrollPos(countOf(transfer.DestinationCards));
    transfer.DestinationRefresh->Replace(
        Refresh(*transfer.Destination, transfer.ScrollerTime, transfer.DestinationCards, end));
}

// Needs at least one remaining card, as front() does not check.
void sendNext(const std::shared_ptr<Transfer>& transfer) {
    Handle<Object> card = transfer->Remaining.front();
    transfer->Remaining.erase(transfer->Remaining.begin());
    std::erase(transfer->SourceCards, card);
    ZubBaseScroller& source = *transfer->Source;
    // The source stays where it is unless the shorter list ends earlier: at position 4 with a new
    // maximum of 3, it goes to 3.
    int position = std::min(source.scrollLoc, source.GetMaxScrollPos(countOf(transfer->SourceCards)));
    transfer->SourceRefresh->Replace(
        Refresh(source, transfer->ScrollerTime, transfer->SourceCards, position));
    transfer->Group.lock()->AddAnim(transfer->Generate(card))->OnEnded = [transfer, card] {
        arrive(*transfer, card);
    };
}

} // namespace

AnimPtr Scroll(ZubBaseScroller& src, int scrollDelta, float animTime) {
    int position = src.scrollLoc + scrollDelta;
    // A step too far is dropped and not shortened: at position 2 of at most 3, a delta of 2 leaves
    // the zone at 2.
    if (position < 0 || position > src.GetMaxScrollPos(src.Count())) return Animations::Action([] {});
    return Refresh(src, animTime, ElementList(src.elements()), position);
}

AnimPtr Refresh(ZubBaseScroller& src, float animTime, const ElementList& els, int newScrollPos) {
    return rearrange(src, animTime, els, newScrollPos, true);
}

AnimPtr Refresh(ZubBaseScroller& src, float animTime, const ElementList& els) {
    // Keeps the position as far as the list allows. Unlike the overload with a position, this one
    // does not raise PostRefreshEvent.
    int position = std::min(src.GetMaxScrollPos(countOf(els)), src.scrollLoc);
    return rearrange(src, animTime, els, position, false);
}

AnimPtr AddWithAnimation(ZubBaseScroller& src, float animTime, const ElementList& toadd,
                         const std::function<AnimPtr(Handle<Object>, const TransformStruct&)>& generateAnim) {
    int total = src.Count() + countOf(toadd);
    int position = src.GetMaxScrollPos(total);
    // The slots are those of the grown list at its last position, old cards first. With 5 cards in
    // the zone and 2 to add, the new ones get records[5] and records[6].
    Records records = src.GetScrollerInfo(total, position);
    std::vector<AnimPtr> moves{moveToSlots(src.elements(), records, animTime)};
    for (std::size_t i = 0; i < toadd.size(); ++i)
        moves.push_back(generateAnim(toadd[i], records[src.elements().size() + i].Loc));
    // The cards are added to the list as it is at the end, not as it was when the animation was
    // built.
    auto finish = [zone = Handle<ZubBaseScroller>(src), toadd, position] {
        ElementList all = zone->elements();
        append(all, toadd);
        zone->SetElements(std::move(all));
        zone->scrollLoc = position;
    };
    return Animations::Concat(Animations::Parallel(std::move(moves)), Animations::Action(finish));
}

AnimPtr Move(ZubBaseScroller& src, ZubBaseScroller& dest, const ElementList& move, float animTime) {
    ElementList remaining = without(src.elements(), move);
    ElementList all = dest.elements();
    append(all, move);
    int position = std::min(src.GetMaxScrollPos(countOf(remaining)), src.scrollLoc);
    // The destination keeps its scroll position, so the cards added at its end may lie out of
    // view.
    return Animations::Parallel(
        {Refresh(src, animTime, remaining, position), Refresh(dest, animTime, all, dest.scrollLoc)});
}

AnimPtr MoveWithAnimation(ZubBaseScroller& src, ZubBaseScroller& dest, const ElementList& move,
                          std::function<AnimPtr(Handle<Object>)> animGenerator, float everyTime,
                          float scrollerTime) {
    // sendNext takes the first card unchecked, so an empty list is refused here.
    if (move.empty()) throw zub::OutOfRangeError("There is no card to move");
    auto group = std::make_shared<ComplexAnim>();
    auto transfer = std::make_shared<Transfer>(
        Transfer{src, dest, move, src.elements(), dest.elements(), std::move(animGenerator), scrollerTime,
                 group, group->AddAnim(Animations::Empty()), group->AddAnim(Animations::Empty())});
    sendNext(transfer);
    // The first card has been sent by now, so the timer counts only the rest: of 4 cards, 3 are
    // left to it.
    group->AddTimer(countOf(transfer->Remaining), everyTime, [transfer] { sendNext(transfer); });
    return group;
}

// Puts the cards into their slots at once, without an animation, and starts the zone at position
// 0.
void InitializeElements(ZubBaseScroller& src, const ElementList& els) {
    Records records = src.GetScrollerInfo(countOf(els), 0);
    for (std::size_t i = 0; i < els.size(); ++i)
        if (els[i]) records[i].Loc.SetUnlessHeld(*els[i]);
    enableEvents(els, records);
    src.scrollLoc = 0;
    src.SetElements(els);
    // Has to come last, as it reads the position and the number of cards set above.
    UpdateScrollButtons(src);
}

// When the largest position is 0, both buttons are hidden at position 0.
void UpdateScrollButtons(ZubBaseScroller& src) {
    if (src.upScrollButon) src.upScrollButon->SetActive(src.scrollLoc > 0);
    if (src.downScrollButton)
        src.downScrollButton->SetActive(src.scrollLoc < src.GetMaxScrollPos(src.Count()));
}

std::vector<float> LerpMiddle(int numItems) {
    if (numItems < 1) throw zub::ArgumentError(zub::Format("{0}", numItems));
    // A single item goes in the middle; the division below would be 0 by 0.
    if (numItems == 1) return {0.5f};
    std::vector<float> fractions;
    for (int i = 0; i < numItems; ++i)
        fractions.push_back(static_cast<float>(i) / static_cast<float>(numItems - 1));
    return fractions;
}

} // namespace quelt::ScrollerExtensions

/*
 * Keeps an ordered list of cards and a scroll position, asks the layout for the matching slots,
 * and brings the cards there. Refresh and Settle put deferred moves into animController, which
 * work out the slots when their turn comes; SafeScrollBy even changes the position only then.
 * ResetElements skips the queue and places cards directly. The list is read and replaced through
 * the virtual elements and SetElements, so a layout can keep its own. Slots depend on both list
 * and scroll position, so these two must be settled before GetLocs is called.
 */
#include "uikit/cards/ZubBaseScroller.h"

#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/world/MeshRenderer.h"
#include "uikit/anim/Animations.h"
#include "uikit/anim/SeqAnim.h"
#include "uikit/anim/TransformAnim.h"
#include "uikit/anim/ZubAnim.h"
#include "uikit/anim/ZubAnimUtils.h"
#include "uikit/cards/ScrollerItem.h"
#include "uikit/input/FlexEventTrigger.h"

#include <algorithm>

using platform::Handle;
using platform::Object;
using platform::Operation;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&ZubBaseScroller::DestroyStartLocs>("DestroyStartLocs"),
    Field<&ZubBaseScroller::animController>("animController"),
    Field<&ZubBaseScroller::scrollTime>("scrollTime"),
    Field<&ZubBaseScroller::upScrollButon>("upScrollButon"),
    Field<&ZubBaseScroller::downScrollButton>("downScrollButton"),
    Field<&ZubBaseScroller::hideNotActiveButtons>("hideNotActiveButtons"),
    Field<&ZubBaseScroller::flexEventIntegration>("flexEventIntegration"),
    Field<&ZubBaseScroller::flexEventInclusive>("flexEventInclusive"),
    Field<&ZubBaseScroller::ScrollInAnim>("ScrollInAnim"),
    Field<&ZubBaseScroller::ScrollOutAnim>("ScrollOutAnim"),
    Field<&ZubBaseScroller::scrollAnimParameter>("scrollAnimParameter"),
    Field<&ZubBaseScroller::reparent>("reparent"),
    Field<&ZubBaseScroller::testInView>("testInView"),
    Field<&ZubBaseScroller::scrollLoc>("scrollLoc"),
    Field<&ZubBaseScroller::PostRefreshEvent>("PostRefreshEvent"),
    Operation<&ZubBaseScroller::Refresh>("Refresh"),
    Operation<&ZubBaseScroller::ScrollBy>("ScrollBy"),
    Operation<&ZubBaseScroller::SafeScrollBy>("SafeScrollBy"),
};

} // namespace

const zub::MemberTable ZubBaseScroller::Members{"ZubBaseScroller", &Component::Members, members};

// Without an override 0 is the only position, and GetScrollerInfo refuses anything above it.
int ZubBaseScroller::GetMaxScrollPos(int) {
    return 0;
}

std::vector<ScrollerInfoItem> ZubBaseScroller::GetScrollerInfoImpl(int, int) {
    throw zub::NotImplementedError("This layout does not tell slots by count");
}

std::vector<ScrollerInfoItem> ZubBaseScroller::GetScrollerInfo(int numItems, int scrollPos) {
    // No items means no slots, whatever the position; this comes first so that a leftover scroll
    // position does not throw for an empty zone.
    if (numItems == 0) return {};
    if (numItems < 0) throw zub::ArgumentError(zub::Format("{0}", numItems));
    if (scrollPos > GetMaxScrollPos(numItems))
        throw zub::ArgumentError(zub::Format("{0} > maxScrollPos", scrollPos));
    return GetScrollerInfoImpl(numItems, scrollPos);
}

bool ZubBaseScroller::IsInView(int, bool) {
    return true;
}

// A layout has to override this or GetLocs, since the GetLocs below calls it for every element
// that is present.
TransformStruct ZubBaseScroller::GetLoc(int) {
    throw zub::InvalidOperationError("Not handled");
}

std::vector<TransformStruct> ZubBaseScroller::GetLocs() {
    std::vector<TransformStruct> locs;
    // An empty slot gets a default entry instead of being skipped, so that index i means the same
    // in the result and in elements().
    for (int i = 0; i < Count(); ++i) locs.push_back(elements()[i] ? GetLoc(i) : TransformStruct());
    return locs;
}

std::vector<TransformStruct> ZubBaseScroller::GetLocsByCount() {
    std::vector<TransformStruct> locs;
    // The list may have become shorter, or the row longer, since the last scroll.
    int position = std::min(scrollLoc, GetMaxScrollPos(Count()));
    for (const ScrollerInfoItem& item : GetScrollerInfo(Count(), position)) locs.push_back(item.Loc);
    return locs;
}

void ZubBaseScroller::SetLoc(int, const TransformStruct&) {
    throw zub::InvalidOperationError("Not handled");
}

int ZubBaseScroller::between(int x, int low, int high) {
    // The low bound wins when the bounds cross: between(5, 0, -1) takes -1 first and then returns
    // 0.
    return std::max(low, std::min(x, high));
}

// InitializeScroller runs on wake and again on start. With DestroyStartLocs the marker is gone
// after the first reading, so a caller passes in the slot it already has and gets that back.
TransformStruct ZubBaseScroller::GetTrs(const Handle<Object>& marker, const TransformStruct& known) const {
    if (!marker) return known;
    // Must be read before the marker is destroyed.
    TransformStruct slot(marker->Place());
    if (DestroyStartLocs) marker->Destroy();
    return slot;
}

void ZubBaseScroller::Refresh(float scrollTimeOverride) {
    // Goes before the clamp, because the length of the list can decide how far the zone scrolls.
    ForgetDestroyed();
    // An override of 0 counts as a time and moves the cards at once; only a negative one falls
    // back to scrollTime.
    float seconds = scrollTimeOverride < 0 ? scrollTime : scrollTimeOverride;
    scrollLoc = between(scrollLoc, 0, MaxScrollLoc());
    // The duration is fixed now, the slots at the turn. The handle lets the step end as an empty
    // animation if the zone has been destroyed by then.
    animController.Add(Animations::Defer([self = Handle<ZubBaseScroller>(this), seconds] {
        return self ? self->MovesToSlots(seconds) : Animations::Empty();
    }));
    // Does not wait for the queued moves, so buttons and listeners follow the new scroll position
    // while cards may still be on their way.
    PostRefresh();
}

void ZubBaseScroller::Settle(Object& thing) {
    auto zoneOf = [](const Object& card) {
        Handle<Object> parent = card.Parent();
        return parent ? parent->Get<ZubBaseScroller>() : nullptr;
    };
    // The zone is looked up twice. The present one lends its queue; the one that holds the card at
    // its turn gives the slot. A card that goes from zone A to zone B meanwhile still waits in A's
    // queue but slides to its slot in B.
    Handle<ZubBaseScroller> zone = zoneOf(thing);
    if (!zone) return;
    zone->animController.Add(Animations::Defer([zoneOf, card = Handle<Object>(thing)] {
        Handle<ZubBaseScroller> home = card ? zoneOf(*card) : nullptr;
        return home ? home->MoveToSlot(card) : Animations::Empty();
    }));
}

AnimPtr ZubBaseScroller::MoveToSlot(const Handle<Object>& card) {
    auto found = std::find(elements().begin(), elements().end(), card);
    // Being a child of the zone is not enough: a card that is not in the list has no slot and
    // stays where it is.
    if (found == elements().end()) return Animations::Empty();
    TransformStruct slot = GetLocs()[found - elements().begin()];
    bool isThere = TransformStruct(card->Place()).IsAt(slot, 0.001f);
    return std::make_shared<TransformAnim>(card, slot, isThere ? 0 : scrollTime);
}

// Builds one parallel animation, so that the cards travel together. The slots are fetched once
// before the loop, for layouts that work them out as a whole.
AnimPtr ZubBaseScroller::MovesToSlots(float seconds) {
    auto moves = std::make_shared<SeqAnim>(SeqAnim::Mode::Parallel);
    std::vector<TransformStruct> slots = GetLocs();
    for (int i = 0; i < Count(); ++i) {
        Handle<Object> card = elements()[i];
        if (!card) continue;
        // What lies in its place already takes no time.
        bool isThere = TransformStruct(card->Place()).IsAt(slots[i], 0.001f);
        // A card that lies in its slot joins the zone here already; the others get their parent
        // through the move.
        if (reparent && isThere) card->SetParent(Owner());
        auto move = std::make_shared<TransformAnim>(card, slots[i], isThere ? 0 : seconds);
        if (reparent) move->reparent = Owner();
        // Edge cards count as in view for the animation, which asks inclusively, but the
        // visibility told to the ScrollerItem below asks exclusively.
        if (Handle<ZubAnim> extra = IsInView(i, true) ? ScrollInAnim : ScrollOutAnim) {
            // One ScrollInAnim or ScrollOutAnim serves many cards, so the parameter is set anew
            // right before each CreateAnim.
            extra->SetObjectParameter(scrollAnimParameter, card);
            moves->Add(extra->CreateAnim());
        }
        moves->Add(move);
        UpdateScrollerItemVisibility(i, IsInView(i, false));
    }
    return moves;
}

void ZubBaseScroller::InternalPostRefresh() {
    RefreshScrollButtons();
    if (testInView) ShowWhatIsInView();
    if (flexEventIntegration) {
        for (int i = 0; i < Count(); ++i) {
            Handle<Object> card = elements()[i];
            if (!card) continue;
            UpdateScrollerItemVisibility(i, IsInView(i, false));
            if (Handle<FlexEventTrigger> trigger = card->Get<FlexEventTrigger>())
                trigger->eventsEnabled = IsInView(i, flexEventInclusive);
        }
    }
    // Raised last, so that listeners find buttons and triggers already up to date.
    PostRefreshEvent.Raise();
}

void ZubBaseScroller::ShowWhatIsInView() {
    for (int i = 0; i < Count(); ++i) {
        Handle<Object> card = elements()[i];
        Handle<platform::MeshRenderer> renderer = card ? card->Get<platform::MeshRenderer>() : nullptr;
        if (renderer) renderer->SetColor(IsInView(i, true) ? platform::White : platform::Color{1, 0, 0, 1});
    }
}

// With hideNotActiveButtons a button that cannot scroll disappears; otherwise it stays active and
// only its Button control is switched. At position 0 of 3 the up button works and the down button
// does not.
void ZubBaseScroller::RefreshScrollButtons() {
    auto show = [this](const Handle<Object>& button, bool canScroll) {
        if (!button) return;
        button->SetActive(canScroll || !hideNotActiveButtons);
        if (hideNotActiveButtons) return;
        if (Handle<platform::Button> control = button->Get<platform::Button>())
            control->SetInteractable(canScroll);
    };
    show(upScrollButon, IsScrollableUp());
    show(downScrollButton, IsScrollableDown());
}

void ZubBaseScroller::ResetElements(const ElementList& list) {
    SetElements(list);
    // Goes before GetLocs, since the slots depend on the scroll position. The cards are then
    // placed in the loop, without the queue.
    ScrollToVisible(0);
    std::vector<TransformStruct> slots = GetLocs();
    for (int i = 0; i < Count(); ++i) {
        Handle<Object> card = elements()[i];
        if (reparent) card->SetParent(Owner());
        TransformAnim::RecordDestination(*card, slots[i]);
        slots[i].SetUnlessHeld(*card);
        UpdateScrollerItemPosition(i);
        UpdateScrollerItemVisibility(i, IsInView(i, false));
    }
    PostRefresh();
}

void ZubBaseScroller::RefreshElements(const ElementList& list, int visibleIndex, float scrollTimeOverride) {
    SetElements(list);
    // A negative index keeps the scroll position, which Refresh then clamps to the new list: from
    // 6, with a new maximum of 2, it becomes 2.
    if (visibleIndex >= 0) ScrollToVisible(visibleIndex);
    Refresh(scrollTimeOverride);
}

void ZubBaseScroller::AddElement(Handle<Object> el, int idx) {
    if (!el) throw zub::ArgumentNullError("el");
    ElementList list = elements();
    // In a list of three, 1 inserts before the second card, while -1, 3 and 7 append.
    bool isWithin = idx >= 0 && idx < Count();
    list.insert(isWithin ? list.begin() + idx : list.end(), el);
    // Found in the copy while it still holds the cards; the next line moves it away.
    int index = static_cast<int>(std::find(list.begin(), list.end(), el) - list.begin());
    SetElements(std::move(list));
    UpdateScrollerItemPosition(index);
    UpdateScrollerItemVisibility(index, IsInView(index, true));
    ScrollToVisible(index);
    PostRefresh();
}

void ZubBaseScroller::RemoveElementAt(int idx) {
    if (idx < 0 || idx >= Count()) throw zub::OutOfRangeError(zub::Format("No element {0}", idx));
    ElementList list = elements();
    list.erase(list.begin() + idx);
    SetElements(std::move(list));
    // The maximum is asked for after SetElements, so it is that of the shorter list. If it falls
    // from 4 to 3, a zone scrolled to 4 ends up at 3.
    scrollLoc = std::min(scrollLoc, MaxScrollLoc());
}

void ZubBaseScroller::RemoveElement(Handle<Object> el) {
    // Takes out the first match only; a card that is not in the list changes nothing.
    auto found = std::find(elements().begin(), elements().end(), el);
    if (found != elements().end()) RemoveElementAt(static_cast<int>(found - elements().begin()));
}

void ZubBaseScroller::ForgetDestroyed() {
    // Runs backwards, so that a removal shifts only elements that have been looked at.
    for (int i = Count() - 1; i >= 0; --i) {
        // Both an empty slot and a destroyed card test as false, but only the empty slot equals a
        // default handle. Fixed layouts need their empty slots kept, so only the destroyed ones
        // go.
        bool isEmptySlot = elements()[i] == Handle<Object>();
        if (!elements()[i] && !isEmptySlot) RemoveElementAt(i);
    }
}

void ZubBaseScroller::ScrollBy(int dx) {
    int position = scrollLoc + dx;
    // All or nothing: at 2 of 3 a step of 2 is dropped, where SafeScrollBy would go on to 3.
    if (dx == 0 || position < 0 || position > MaxScrollLoc()) return;
    scrollLoc = position;
    Refresh();
}

void ZubBaseScroller::SafeScrollBy(int dx) {
    animController.Add(*this, [this, dx] { return ScrollInQueue(dx); });
}

// Runs as a routine in the queue. The position is clamped at its turn, so several queued steps add
// up from wherever the previous one ended.
zub::Routine ZubBaseScroller::ScrollInQueue(int dx) {
    scrollLoc = between(scrollLoc + dx, 0, MaxScrollLoc());
    std::vector<zub::Routine> moves;
    std::vector<TransformStruct> slots = GetLocs();
    for (int i = 0; i < Count(); ++i)
        if (Handle<Object> card = elements()[i])
            moves.push_back(TransformAnim::BeginCoroutine(card, slots[i], scrollTime));
    while (ZubAnimUtils::StepAnim(moves)) co_await zub::NextFrame();
    // Comes after the last frame of the moves, unlike in Refresh, so buttons and pointer events
    // change only when the cards have arrived.
    PostRefresh();
}

Handle<ScrollerItem> ZubBaseScroller::GetScrollerItem(int idx) {
    // at() throws for an index outside the list, while an empty slot gives a missing item.
    const Handle<Object>& card = elements().at(idx);
    return card ? card->Get<ScrollerItem>() : nullptr;
}

void ZubBaseScroller::UpdateScrollerItemPosition(int idx) {
    if (Handle<ScrollerItem> item = GetScrollerItem(idx)) item->SetPosition(Owner().Name(), idx);
}

void ZubBaseScroller::UpdateScrollerItemVisibility(int idx, bool inView) {
    if (Handle<ScrollerItem> item = GetScrollerItem(idx)) item->SetVisible(inView);
}

} // namespace quelt

/*
 * Lays cards out in a row of numLocs slots, with the rest piled at both ends, and turns swipes and
 * wheel turns into steps of whole cards. The state shared by layout and scrolling is scrollLoc,
 * the index of the card in the first slot. Input goes from OnFrame through ScrollFaster and
 * ScrollBy to the base class. InitializeScroller has to run before GetLoc, and again when numLocs
 * or a place changes, as the slots are worked out there once.
 */
#include "uikit/cards/StackScroller.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Input.h"
#include "platform/world/Camera.h"
#include "platform/world/Collider.h"
#include "uikit/anim/ZubAnimController.h"

#include <algorithm>
#include <cmath>

using platform::Input;
using platform::Required;
using platform::Touch;
using platform::Vector2;
using platform::Vector3;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&StackScroller::offset1>("offset1"),
    Field<&StackScroller::offset2>("offset2"),
    Required(Field<&StackScroller::startLoc>("startLoc")),
    Required(Field<&StackScroller::endLoc>("endLoc")),
    Required(Field<&StackScroller::numLocs>("numLocs")),
    Field<&StackScroller::centerLocLerpMulty>("centerLocLerpMulty"),
    Field<&StackScroller::locIsTop>("locIsTop"),
    Field<&StackScroller::LerpMiddle>("LerpMiddle"),
    Field<&StackScroller::EnableSwipe>("EnableSwipe"),
    Field<&StackScroller::EnableMouseScroll>("EnableMouseScroll"),
    Field<&StackScroller::SwipeSensitivity>("SwipeSensitivity"),
    Field<&StackScroller::MouseScrollThreshold>("MouseScrollThreshold"),
    Field<&StackScroller::SwipeModificator>("SwipeModificator"),
    Field<&StackScroller::MouseModificator>("MouseModificator"),
};

} // namespace

const zub::MemberTable StackScroller::Members{"StackScroller", &ZubBaseScroller::Members, members};

void StackScroller::InitializeScroller() {
    mStartPos = GetTrs(startLoc, mStartPos);
    mEndPos = GetTrs(endLoc, mEndPos);
    mLocs.clear();
    // A single slot would divide by 0; GetLoc handles that case without mLocs.
    for (int i = 0; numLocs > 1 && i < numLocs; ++i)
        mLocs.push_back(TransformStruct::Lerp(mStartPos, mEndPos,
                                              static_cast<float>(i) / static_cast<float>(numLocs - 1)));
}

TransformStruct StackScroller::GetLoc(int idx) {
    if (numLocs == 1) return mStartPos.Translate(offset1 * static_cast<float>(idx));
    return locIsTop ? BesideRow(idx) : WithinRow(idx);
}

// Piles grow with the distance from the view. With 5 slots and scrollLoc 2, card 0 is in slot -2
// and lies two offset1 from the start, card 7 is in slot 5 and lies one offset2 from the end.
TransformStruct StackScroller::BesideRow(int idx) {
    int slot = idx - scrollLoc;
    if (slot < 0) return mStartPos.Translate(offset1 * static_cast<float>(-slot));
    if (slot < numLocs) return GetCenterLoc(slot);
    return mEndPos.Translate(offset2 * static_cast<float>(slot - numLocs + 1));
}

// Piles are counted from the ends of the list, so a piled card stays put while others scroll. With
// 10 cards, 5 slots and scrollLoc 2, card 0 lies on the start, card 2 at -2 times offset1, card 6
// at -3 times offset2 and card 9 on the end.
TransformStruct StackScroller::WithinRow(int idx) {
    int slot = idx - scrollLoc;
    if (scrollLoc != 0 && slot <= 0) return mStartPos.Translate(offset1 * static_cast<float>(-idx));
    if (slot < numLocs - 1) return GetCenterLoc(slot);
    return mEndPos.Translate(offset2 * static_cast<float>(idx + 1 - Count()));
}

TransformStruct StackScroller::GetCenterLoc(int slot) {
    if (!LerpMiddle || Count() >= numLocs) return mLocs.at(slot);
    // Three cards lie at 0.25, 0.5 and 0.75; a centerLocLerpMulty of 0.5 draws them in to 0.375,
    // 0.5 and 0.625.
    float even = static_cast<float>(slot + 1) / static_cast<float>(Count() + 1);
    return TransformStruct::Lerp(mStartPos, mEndPos, centerLocLerpMulty * (even - 0.5f) + 0.5f);
}

bool StackScroller::IsInView(int idx, bool inclusive) {
    int end = scrollLoc + numLocs;
    if (inclusive) return idx >= scrollLoc && idx < end;
    // The outer slots do not count here unless the list begins or ends there: with 5 slots and
    // scrollLoc 2 of 10 cards, 3 to 5 are in view, against 2 to 6 when inclusive.
    if (idx == 0 && scrollLoc == 0) return true;
    if (idx == Count() - 1 && idx < end) return true;
    return idx > scrollLoc && idx < end - 1;
}

int StackScroller::MaxScrollLoc() {
    return std::max(0, Count() - numLocs);
}

void StackScroller::ScrollToVisible(int idx) {
    if (IsInView(idx, true)) return;
    // Scrolls no further than needed: with 5 slots from 0, card 7 gives 3, which puts it in the
    // last slot.
    scrollLoc = idx < scrollLoc ? idx : idx + 1 - numLocs;
}

void StackScroller::ScrollBy(int dx) {
    // During a swipe or wheel turn, a step that comes while an animation runs is dropped and not
    // queued.
    if ((swiping || scrolling) && animController.AnimController().Executing()) return;
    ZubBaseScroller::ScrollBy(dx);
}

void StackScroller::ScrollFaster(int dx, float share) {
    // Puts scrollTime back on the way out, also when ScrollBy throws, so the shorter time holds
    // for this one call.
    struct Restoring {
        float& Time;
        float Usual = Time;
        ~Restoring() { Time = Usual; }
    } restoring{scrollTime};
    scrollTime *= share;
    ScrollBy(dx);
}

void StackScroller::OnFrame() {
    if (EnableSwipe) ListenSwipe();
    if (EnableMouseScroll) ListenMouse();
}

std::optional<Vector3> StackScroller::PointOnPlane(Vector2 screenPoint) const {
    platform::Camera& camera = *platform::Camera::Main();
    Vector3 center = Place().Position();
    auto hit = platform::HitPlane(camera.RayThrough(screenPoint), center, camera.Place().Forward());
    // Height alone is compared; a pointer far to the side of the zone still counts.
    if (!hit || std::abs(hit->Point.y - center.y) >= MouseScrollThreshold) return {};
    return hit->Point;
}

void StackScroller::ListenSwipe() {
    const std::vector<Touch>& touches = Input::Current().Touches();
    if (touches.empty() || touches[0].State == Touch::Phase::Resting) return;
    // Handled before the point is looked up, so a finger lifted far from the zone still ends the
    // swipe.
    if (touches[0].State == Touch::Phase::Ended) {
        swiping = false;
        return;
    }
    std::optional<Vector3> point = PointOnPlane(touches[0].Position);
    if (!point) return;
    if (touches[0].State == Touch::Phase::Began) {
        touchBeginPoint = *point;
        swiping = true;
        lastOffset = 0;
        return;
    }
    // Halves go to the even neighbour.
    float cards = (point->x - touchBeginPoint.x) * (static_cast<float>(SwipeSensitivity) / 10);
    auto offset = static_cast<int>(std::nearbyint(cards));
    if (offset == lastOffset) return;
    // The offset counts from where the touch began, so the change since the last one is what
    // scrolls: from 1 to 2 gives -1, against the direction of the finger.
    ScrollFaster(lastOffset - offset, SwipeModificator);
    lastOffset = offset;
}

void StackScroller::ListenMouse() {
    // The cast drops fractions, so 0.6 counts as no turn, and a fast turn of 3 still moves one
    // card.
    int delta = between(static_cast<int>(Input::Current().Wheel().y), -1, 1);
    if (delta == 0) {
        scrolling = false;
        return;
    }
    if (!PointOnPlane(Input::Current().PointerPosition())) return;
    scrolling = true;
    ScrollFaster(delta, MouseModificator);
}

} // namespace quelt

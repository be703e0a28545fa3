#pragma once

#include "uikit/anim/IZubAnim.h"
#include "uikit/cards/ZubBaseScroller.h"

#include <functional>
#include <vector>

// What can be done with the cards of zones, as animations that the caller queues:
//
//     helper.Add(ScrollerExtensions::Move(*deck, *hand, {card}, 0.5f));
//
// For layouts that tell slots by count. The lists and scroll positions of the zones change at once, the cards
// move when the animation plays; it is told below where that differs.
namespace quelt::ScrollerExtensions {

using ElementList = ZubBaseScroller::ElementList;

// Does nothing when that would be past an end.
AnimPtr Scroll(ZubBaseScroller& src, int scrollDelta, float animTime);
// Other cards, or the same in another order. With a scroll position it raises PostRefreshEvent when it ends.
AnimPtr Refresh(ZubBaseScroller& src, float animTime, const ElementList& els, int newScrollPos);
AnimPtr Refresh(ZubBaseScroller& src, float animTime, const ElementList& els);
// New cards come last, each with the caller's own animation to its slot. The zone has them when it ends.
AnimPtr AddWithAnimation(
    ZubBaseScroller& src, float animTime, const ElementList& toadd,
    const std::function<AnimPtr(platform::Handle<platform::Object>, const TransformStruct&)>& generateAnim);
// To the end of another zone.
AnimPtr Move(ZubBaseScroller& src, ZubBaseScroller& dest, const ElementList& move, float animTime);
// The same one card after another, each with the caller's own animation. Cards enter when theirs has ended.
AnimPtr MoveWithAnimation(ZubBaseScroller& src, ZubBaseScroller& dest, const ElementList& move,
                          std::function<AnimPtr(platform::Handle<platform::Object>)> animGenerator,
                          float everyTime, float scrollerTime);

// These two act at once.
void InitializeElements(ZubBaseScroller& src, const ElementList& els);
// Up leads to the start here, unlike in ZubBaseScroller::RefreshScrollButtons.
void UpdateScrollButtons(ZubBaseScroller& src);

// Where so many things lie between 0 and 1: a single one in the middle, more from end to end.
std::vector<float> LerpMiddle(int numItems);

} // namespace quelt::ScrollerExtensions

/*
 * Picks a layout by the number of cards and lets it answer for this zone, after handing it the
 * current elements.
 */
#include "uikit/cards/NScroller.h"

#include <algorithm>

namespace quelt {

namespace {

const zub::Member members[] = {platform::Required(zub::Field<&NScroller::scrollers>("scrollers"))};

} // namespace

const zub::MemberTable NScroller::Members{"NScroller", &ZubBaseScroller::Members, members};

ZubBaseScroller& NScroller::Current() {
    auto last = static_cast<int>(scrollers.size()) - 1;
    // With four layouts, 2 cards take scrollers[2] and 9 cards take scrollers[3]. Without layouts
    // the index is -1, which at() rejects.
    ZubBaseScroller& layout = *scrollers.at(std::min(Count(), last));
    // Layouts that go by index count their own elements.
    layout.SetElements(elements());
    return layout;
}

TransformStruct NScroller::GetLoc(int idx) {
    return Current().GetLoc(idx);
}

std::vector<ScrollerInfoItem> NScroller::GetScrollerInfoImpl(int numItems, int scrollPos) {
    return Current().GetScrollerInfoImpl(numItems, scrollPos);
}

} // namespace quelt

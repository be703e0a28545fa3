/*
 * Remembers under each scroller name the last index given to the card, and turns each report of
 * visibility into one of two events.
 */
#include "uikit/cards/ScrollerItem.h"

#include "platform/core/scene/Object.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&ScrollerItem::onVisible>("onVisible"),
    Field<&ScrollerItem::onInvisible>("onInvisible"),
};

} // namespace

const zub::MemberTable ScrollerItem::Members{"ScrollerItem", &Component::Members, members};

void ScrollerItem::SetVisible(bool inView) {
    // Set before the event goes out, so a handler that asks IsVisible gets the new state.
    isVisible_ = inView;
    (inView ? onVisible : onInvisible).Raise();
}

int ScrollerItem::GetIndexForScroller(const std::string& scrollerName) const {
    auto found = _positionsHistory.find(scrollerName);
    return found == _positionsHistory.end() ? -1 : found->second;
}

} // namespace quelt

/*
 * Lays cards out in rows of gridWidth, of which gridHeight are in view, and scrolls by whole rows.
 * OffsetAt finds the way from the first slot to a card, SlotAt turns it into a place, and
 * IsInViewAt tells whether the card is in the window. These take the scroll position as an
 * argument, so a layout can be worked out for one that is not the current scrollLoc.
 */
#include "uikit/cards/GridScroller.h"

#include "platform/core/scene/Object.h"

#include <algorithm>
#include <cstdlib>

using platform::Required;
using platform::Vector3;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&GridScroller::offset1>("offset1"),
    Field<&GridScroller::offset2>("offset2"),
    Required(Field<&GridScroller::gridWidth>("gridWidth")),
    Required(Field<&GridScroller::gridHeight>("gridHeight")),
    Field<&GridScroller::offsetX>("offsetX"),
    Field<&GridScroller::offsetY>("offsetY"),
    Field<&GridScroller::offsetsAreLocal>("offsetsAreLocal"),
    Required(Field<&GridScroller::startLoc0>("startLoc0")),
    Field<&GridScroller::MaxScrollAdditionalLines>("MaxScrollAdditionalLines"),
};

} // namespace

const zub::MemberTable GridScroller::Members{"GridScroller", &ZubBaseScroller::Members, members};

void GridScroller::InitializeScroller() {
    loc0 = GetTrs(startLoc0, loc0);
}

// place counts from the first cell in view, so it is negative for cards scrolled out before it.
// Cards past the window keep their column and go on from the last row in steps of offset2. With a
// width of 3, a height of 2 and scrollPos 0, card 4 gets column 1 and row 1; card 7 gets column 1,
// the last row and one offset2.
Vector3 GridScroller::OffsetAt(int idx, int scrollPos) const {
    int cells = gridWidth * gridHeight;
    int place = idx - scrollPos * gridWidth;
    Vector3 column = offsetX * static_cast<float>(negmod(place, gridWidth));
    if (place < 0) return column + offset1 * static_cast<float>(std::abs(negdiv(place, gridWidth)) + 1);
    if (place < cells) return column + offsetY * static_cast<float>(place / gridWidth);
    return column + offsetY * static_cast<float>(gridHeight - 1) +
           offset2 * static_cast<float>((place - cells) / gridWidth + 1);
}

TransformStruct GridScroller::SlotAt(int idx, int scrollPos) const {
    Vector3 offset = OffsetAt(idx, scrollPos);
    if (!offsetsAreLocal) return loc0.Translate(offset);
    TransformStruct slot = loc0;
    // The offset is added in this object's local space, so its rotation and scale apply to the
    // grid. Only the position changes; the rest comes from loc0.
    slot.position = Place().ToWorld(Place().ToLocal(loc0.position) + offset);
    return slot;
}

bool GridScroller::IsInViewAt(int idx, int scrollPos) const {
    return idx >= scrollPos * gridWidth && idx < gridWidth * (scrollPos + gridHeight);
}

bool GridScroller::IsInView(int idx, bool) {
    return IsInViewAt(idx, scrollLoc);
}

// Scrolls no further than needed: a card before the window lands in the first row, one after it in
// the last. With a width of 3, a height of 2 and scrollLoc 0, card 7 is in row 2, so scrollLoc
// becomes 2 + 1 - 2 = 1.
void GridScroller::ScrollToVisible(int idx) {
    if (IsInViewAt(idx, scrollLoc)) return;
    int row = idx / gridWidth;
    scrollLoc = idx < scrollLoc * gridWidth ? row : row + 1 - gridHeight;
}

// Each additional line counts as one row less in view and so allows one more step. Ten cards in a
// grid 3 wide and 2 high leave 4 beyond the first 6, which is one full row and a started one: 2.
// With one additional line it is 3.
int GridScroller::GetMaxScrollPos(int numItems) {
    int inView = (gridHeight - MaxScrollAdditionalLines) * gridWidth;
    if (numItems <= inView) return 0;
    return std::max(0, (numItems - inView) / gridWidth + (numItems % gridWidth != 0 ? 1 : 0));
}

std::vector<ScrollerInfoItem> GridScroller::GetScrollerInfoImpl(int numItems, int scrollPos) {
    std::vector<ScrollerInfoItem> items;
    for (int i = 0; i < numItems; ++i) items.push_back({SlotAt(i, scrollPos), IsInViewAt(i, scrollPos)});
    return items;
}

} // namespace quelt

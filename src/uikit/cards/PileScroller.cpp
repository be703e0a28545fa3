/*
 * Lays cards out from one start place, each a fixed offset beyond the one before, whatever the
 * scroll position. InitializeScroller has to run with startLoc set before GetLoc is called.
 */
#include "uikit/cards/PileScroller.h"

#include "foundation/Errors.h"
#include "platform/core/scene/Object.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&PileScroller::startLoc>("startLoc")),
    Required(Field<&PileScroller::offset>("offset")),
    Field<&PileScroller::TopIsInView>("TopIsInView"),
};

} // namespace

const zub::MemberTable PileScroller::Members{"PileScroller", &ZubBaseScroller::Members, members};

void PileScroller::InitializeScroller() {
    if (startLoc) mLoc = GetTrs(startLoc, {});
}

bool PileScroller::IsInView(int idx, bool) {
    return !TopIsInView || idx == Count() - 1;
}

TransformStruct PileScroller::GetLoc(int idx) {
    if (!mLoc) throw zub::InvalidOperationError(Owner().Name() + " location not set");
    // With an offset of (0, 0.1, 0), card 3 is shifted by (0, 0.3, 0).
    return mLoc->Translate(offset * static_cast<float>(idx));
}

std::vector<ScrollerInfoItem> PileScroller::GetScrollerInfoImpl(int numItems, int) {
    std::vector<ScrollerInfoItem> items;
    // The top card is judged by numItems and not by Count(), so the answer fits the number asked
    // about.
    for (int i = 0; i < numItems; ++i) items.push_back({GetLoc(i), !TopIsInView || i == numItems - 1});
    return items;
}

} // namespace quelt

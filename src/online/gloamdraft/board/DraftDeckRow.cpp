#include "online/gloamdraft/board/DraftDeckRow.h"

#include "platform/core/scene/Object.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

using This = DraftDeckRow;

const zub::Member members[] = {
    Required(Field<&This::startLoc>("startLoc")),
    Required(Field<&This::endLoc>("endLoc")),
    Field<&This::widestStep>("widestStep"),
    Field<&This::gap>("gap"),
};

} // namespace

const zub::MemberTable This::Members{"DraftDeckRow", &ZubBaseScroller::Members, members};

void This::InitializeScroller() {
    start_ = GetTrs(startLoc, start_);
    end_ = GetTrs(endLoc, end_);
}

float This::StepFor(int numItems) const {
    const float room = end_.position.x - start_.position.x;
    return std::min(widestStep, room / static_cast<float>(std::max(1, numItems)));
}

float This::VisibleWidth(int numItems) const {
    return (StepFor(numItems) - gap) / start_.localScale.x * 100;
}

std::vector<ScrollerInfoItem> This::GetScrollerInfoImpl(int numItems, int) {
    const float step = StepFor(numItems);
    std::vector<ScrollerInfoItem> items;
    for (int i = 0; i < numItems; ++i)
        items.push_back({start_.Translate((static_cast<float>(i) + 0.5f) * step, 0, 0), true});
    return items;
}

} // namespace quelt

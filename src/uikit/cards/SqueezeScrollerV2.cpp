#include "uikit/cards/SqueezeScrollerV2.h"

#include "platform/core/scene/Object.h"
#include "uikit/cards/ScrollerExtensions.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&SqueezeScrollerV2::startLoc>("startLoc")),
    Required(Field<&SqueezeScrollerV2::endLoc>("endLoc")),
};

} // namespace

const zub::MemberTable SqueezeScrollerV2::Members{"SqueezeScrollerV2", &ZubBaseScroller::Members, members};

// The layout reads these two transforms and not the handles, so this has to run before the first
// layout and again after a place has moved.
void SqueezeScrollerV2::InitializeScroller() {
    startPos = GetTrs(startLoc, startPos);
    endPos = GetTrs(endLoc, endPos);
}

// The number of cards alone decides; the scroll position is ignored, as GetMaxScrollPos is 0 for
// any number.
std::vector<ScrollerInfoItem> SqueezeScrollerV2::GetScrollerInfoImpl(int numItems, int) {
    std::vector<ScrollerInfoItem> items;
    for (float t : ScrollerExtensions::LerpMiddle(numItems))
        items.push_back({TransformStruct::Lerp(startPos, endPos, t), true});
    return items;
}

} // namespace quelt

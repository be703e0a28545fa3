/*
 * Scrolls the zone of the same object by the rounded wheel movement, and refreshes it only when
 * the position has changed.
 */
#include "uikit/cards/WheelScrolling.h"

#include "platform/core/scene/Object.h"
#include "uikit/cards/ZubBaseScroller.h"

#include <cmath>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

const zub::Member members[] = {Field<&WheelScrolling::Seconds>("seconds")};

} // namespace

const zub::MemberTable WheelScrolling::Members{"WheelScrolling", &Component::Members, members};

void WheelScrolling::OnWheel(PointerRecord& record) {
    auto& zone = Owner().Need<ZubBaseScroller>();
    const int before = zone.scrollLoc;
    // A positive y lowers the position: from 3, a y of 1.2 leads to 2, while 0.4 rounds to no
    // step.
    zone.scrollLoc = ZubBaseScroller::between(before - static_cast<int>(std::lround(record.Wheel.y)), 0,
                                              zone.MaxScrollLoc());
    if (zone.scrollLoc != before) zone.Refresh(Seconds);
}

} // namespace quelt

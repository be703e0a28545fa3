/*
 * Sets the row's spread from the card count before each slot lookup: four cards and eleven
 * locations give 0.5.
 */
#include "app/table/EvenRow.h"

namespace quelt {

const zub::MemberTable EvenRow::Members{"EvenRow", &StackScroller::Members, {}};

TransformStruct EvenRow::GetLoc(int idx) {
    centerLocLerpMulty = static_cast<float>(Count() + 1) / static_cast<float>(numLocs - 1);
    return StackScroller::GetLoc(idx);
}

} // namespace quelt

/*
 * Answers layout questions by passing them to the zone in modes that the selected index picks,
 * while the cards and the scroll position stay in this zone.
 */
#include "uikit/cards/ModeScrollerV2.h"

#include "uikit/anim/Animations.h"
#include "uikit/cards/ScrollerExtensions.h"

namespace quelt {

namespace {

const zub::Member members[] = {platform::Required(zub::Field<&ModeScrollerV2::modes>("modes"))};

} // namespace

const zub::MemberTable ModeScrollerV2::Members{"ModeScrollerV2", &ZubBaseScroller::Members, members};

AnimPtr ModeScrollerV2::SetMode(int newMode, float animTime) {
    // Choosing the current mode again leaves the scroll position alone.
    if (newMode == mSelectedModeIndex) return Animations::Empty();
    mSelectedModeIndex = newMode;
    // The index has changed by now, so the refresh works with the new layout.
    return ScrollerExtensions::Refresh(*this, animTime, ElementList(elements()), 0);
}

int ModeScrollerV2::GetMaxScrollPos(int numItems) {
    return modes.at(mSelectedModeIndex)->GetMaxScrollPos(numItems);
}

std::vector<ScrollerInfoItem> ModeScrollerV2::GetScrollerInfoImpl(int numItems, int scrollPos) {
    return modes.at(mSelectedModeIndex)->GetScrollerInfoImpl(numItems, scrollPos);
}

} // namespace quelt

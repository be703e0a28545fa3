#pragma once

#include "uikit/anim/IZubAnim.h"
#include "uikit/cards/ZubBaseScroller.h"

namespace quelt {

// A zone with several layouts, of which one is chosen at a time.
class ModeScrollerV2 : public ZubBaseScroller {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Zones that lend their layout; they hold no cards.
    std::vector<platform::Handle<ZubBaseScroller>> modes;

    int SelectedModeIndex() const { return mSelectedModeIndex; }
    // Back to the start of the list in another layout; the cards move when the animation plays.
    AnimPtr SetMode(int newMode, float animTime);

    int GetMaxScrollPos(int numItems) override;
    std::vector<ScrollerInfoItem> GetScrollerInfoImpl(int numItems, int scrollPos) override;
    std::vector<TransformStruct> GetLocs() override { return GetLocsByCount(); }

private:
    int mSelectedModeIndex = 0;
};

} // namespace quelt

#pragma once

#include "uikit/cards/ZubBaseScroller.h"

namespace quelt {

// A zone with another layout for each number of cards.
class NScroller : public ZubBaseScroller {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Zones that lend their layout: number 1 for one card, and so on; the last one serves all beyond.
    std::vector<platform::Handle<ZubBaseScroller>> scrollers;

    int MaxScrollLoc() override { return Current().MaxScrollLoc(); }
    bool IsInView(int idx, bool) override { return Current().IsInView(idx, true); }
    void ScrollToVisible(int idx) override { Current().ScrollToVisible(idx); }
    TransformStruct GetLoc(int idx) override;
    std::vector<TransformStruct> GetLocs() override { return Current().GetLocs(); }
    std::vector<ScrollerInfoItem> GetScrollerInfoImpl(int numItems, int scrollPos) override;

private:
    ZubBaseScroller& Current();
};

} // namespace quelt

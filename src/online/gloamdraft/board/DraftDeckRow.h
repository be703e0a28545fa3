#pragma once

#include "uikit/cards/ZubBaseScroller.h"

namespace quelt {

// The player's own deck: a row that grows from the left. When it is full, its cards get narrower.
class DraftDeckRow : public ZubBaseScroller {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The left and the right end of the row.
    platform::Handle<platform::Object> startLoc, endLoc;
    // What a card takes as long as there is room, with the gap to the next one.
    float widestStep = 0.8f, gap = 0.06f;

    // What is seen of each of so many cards, in hundredths of a card's width.
    float VisibleWidth(int numItems) const;

    void InitializeScroller() override;
    int GetMaxScrollPos(int) override { return 0; }
    std::vector<ScrollerInfoItem> GetScrollerInfoImpl(int numItems, int scrollPos) override;
    std::vector<TransformStruct> GetLocs() override { return GetLocsByCount(); }

private:
    float StepFor(int numItems) const;

    TransformStruct start_, end_;
};

} // namespace quelt

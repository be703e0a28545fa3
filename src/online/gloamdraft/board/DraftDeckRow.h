#pragma once

#include "uikit/cards/ZubBaseScroller.h"

namespace quelt {

// The player's own deck: a row that grows from the left. When it is full, its cards get narrower, and then lower
// for a second line: so there is always room for a picture and its cost.
class DraftDeckRow : public ZubBaseScroller {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The left and the right end of the row.
    platform::Handle<platform::Object> startLoc, endLoc;
    // What a card takes as long as there is room, with the gap to the next one.
    float widestStep = 0.8f, gap = 0.06f;
    // Of all lines together.
    float height = 1.32f;
    int cardsPerLine = 15;

    // What is seen of each of so many cards, as a multiple of a card's width.
    platform::Vector2 VisibleSize(int numItems) const;

    void InitializeScroller() override;
    int GetMaxScrollPos(int) override { return 0; }
    std::vector<ScrollerInfoItem> GetScrollerInfoImpl(int numItems, int scrollPos) override;
    std::vector<TransformStruct> GetLocs() override { return GetLocsByCount(); }

private:
    // From one card to the next, and from one line to the next.
    platform::Vector2 StepFor(int numItems) const;

    TransformStruct start_, end_;
};

} // namespace quelt

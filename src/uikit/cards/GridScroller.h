#pragma once

#include "uikit/cards/ZubBaseScroller.h"

namespace quelt {

// Rows of cards, some of them in view. Cards of the rows before and after pile up on the first and the last
// row in view. Scrolls by rows.
class GridScroller : public ZubBaseScroller {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // From row to row of the piles before and after.
    platform::Vector3 offset1{-0.1f, -0.1f, -0.1f};
    platform::Vector3 offset2{0.1f, 0.1f, 0.1f};
    int gridWidth = 0;
    int gridHeight = 0;
    // From column to column, and from row to row.
    platform::Vector3 offsetX{5, 0, 0};
    platform::Vector3 offsetY{0, -2, 0};
    // All offsets are meant in the zone's own space, else in the world.
    bool offsetsAreLocal = true;
    // The slot of the first card in view.
    platform::Handle<platform::Object> startLoc0;
    // How many rows further it scrolls than needed.
    int MaxScrollAdditionalLines = 0;

    // Remainder and quotient that go on evenly below 0; negdiv is for such numbers only.
    static int negmod(int x, int m) { return (x % m + m) % m; }
    static int negdiv(int a, int b) { return (a - b + 1) / b; }

    void InitializeScroller() override;
    int MaxScrollLoc() override { return GetMaxScrollPos(Count()); }
    bool IsInView(int idx, bool inclusive) override;
    void ScrollToVisible(int idx) override;
    TransformStruct GetLoc(int idx) override { return SlotAt(idx, scrollLoc); }
    int GetMaxScrollPos(int numItems) override;
    std::vector<ScrollerInfoItem> GetScrollerInfoImpl(int numItems, int scrollPos) override;

private:
    TransformStruct SlotAt(int idx, int scrollPos) const;
    platform::Vector3 OffsetAt(int idx, int scrollPos) const;
    bool IsInViewAt(int idx, int scrollPos) const;

    TransformStruct loc0;
};

} // namespace quelt

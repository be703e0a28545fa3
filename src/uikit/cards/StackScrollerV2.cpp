/*
 * Works out where cards lie between two places from their number and a scroll position.
 * GetScrollerInfoImpl is the centre of it: when the cards fit into maxLocs slots, centerLerp
 * spreads them and the scroll position plays no part; otherwise ScrollLerp picks piles at the ends
 * or a squeezed row. The helpers read startPos and endPos, so InitializeScroller has to run first.
 * Slots are worked out anew at each call, so a change by SetMaxLocs counts from the next one.
 */
#include "uikit/cards/StackScrollerV2.h"

#include "foundation/Errors.h"
#include "platform/core/scene/Object.h"

#include <algorithm>

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&StackScrollerV2::startLoc>("startLoc")),
    Required(Field<&StackScrollerV2::endLoc>("endLoc")),
    Required(Field<&StackScrollerV2::maxLocs>("maxLocs")),
    Field<&StackScrollerV2::startOffset>("startOffset"),
    Field<&StackScrollerV2::endOffset>("endOffset"),
    Field<&StackScrollerV2::ScrollLerp>("ScrollLerp"),
    Field<&StackScrollerV2::CenterLerp>("CenterLerp"),
    platform::Operation<&StackScrollerV2::SetMaxLocs>("SetMaxLocs"),
};

// A single slot is that at the start.
float fraction(int part, int whole) {
    return whole == 0 ? 0 : static_cast<float>(part) / static_cast<float>(whole);
}

} // namespace

const zub::MemberTable StackScrollerV2::Members{"StackScrollerV2", &ZubBaseScroller::Members, members};

zub::EnumNames NamesOf(StackScrollerV2::ScrollLerpEnum) {
    static constexpr zub::EnumName names[] = {{"Stack", 0}, {"StackReverse", 1}, {"Squeeze", 2}};
    return names;
}

zub::EnumNames NamesOf(StackScrollerV2::CenterLerpEnum) {
    static constexpr zub::EnumName names[] = {{"Center", 0}, {"Fixed", 1}, {"Center43", 2}};
    return names;
}

void StackScrollerV2::InitializeScroller() {
    startPos = GetTrs(startLoc, startPos);
    endPos = GetTrs(endLoc, endPos);
}

int StackScrollerV2::GetMaxScrollPos(int numItems) {
    // With 10 cards and 4 slots this is 6, which leaves cards 6 to 9 in the slots; 0 when all fit.
    return std::max(0, numItems - maxLocs);
}

std::vector<ScrollerInfoItem> StackScrollerV2::GetScrollerInfoImpl(int numItems, int scrollPos) {
    std::vector<ScrollerInfoItem> items;
    if (numItems <= maxLocs) {
        for (float t : centerLerp(CenterLerp, numItems, maxLocs)) items.push_back({Between(t), true});
        return items;
    }
    switch (ScrollLerp) {
    case ScrollLerpEnum::Stack:
        return getstackscroll(numItems, scrollPos);
    case ScrollLerpEnum::StackReverse:
        return getstackscrollreverse(numItems, scrollPos);
    case ScrollLerpEnum::Squeeze:
        // The first card lies on the start and the last on the end whatever the scroll position.
        // There are at least two cards here unless maxLocs is below 1, and fraction covers a
        // single one.
        for (int i = 0; i < numItems; ++i) items.push_back({Between(fraction(i, numItems - 1)), true});
        return items;
    }
    // Reached when ScrollLerp holds a number that is none of the enumerators.
    throw zub::OutOfRangeError("ScrollLerp");
}

// With 5 slots, two cards lie at 1/3 and 2/3 in Center and at 0 and 0.25 in Fixed. Four cards in
// Center43 lie at 0, 1/3, 2/3 and 1. Five fill the slots in each mode.
std::vector<float> StackScrollerV2::centerLerp(CenterLerpEnum mode, int numItems, int maxLocs) {
    if (mode < CenterLerpEnum::Center || mode > CenterLerpEnum::Center43) throw zub::OutOfRangeError("mode");
    bool isPacked = numItems == maxLocs || mode == CenterLerpEnum::Fixed;
    bool isSpread = mode == CenterLerpEnum::Center43 && numItems == maxLocs - 1;
    std::vector<float> fractions;
    for (int i = 0; i < numItems; ++i) {
        if (isPacked)
            fractions.push_back(fraction(i, maxLocs - 1));
        else if (isSpread)
            fractions.push_back(fraction(i, numItems - 1));
        else
            fractions.push_back(fraction(i + 1, numItems + 1));
    }
    return fractions;
}

// Offsets grow with the distance from the view, so piled cards shift at each step. With 5 slots
// and scrollPos 2, card 0 lies two startOffset from the start and card 7 one endOffset from the
// end.
std::vector<ScrollerInfoItem> StackScrollerV2::getstackscroll(int numItems, int scrollPos) const {
    std::vector<ScrollerInfoItem> items;
    for (int i = 0; i < numItems; ++i) {
        int slot = i - scrollPos;
        if (slot < 0)
            items.push_back({startPos.Translate(startOffset * static_cast<float>(-slot)), false});
        else if (slot < maxLocs)
            items.push_back({Between(fraction(slot, maxLocs - 1)), true});
        else
            items.push_back({endPos.Translate(endOffset * static_cast<float>(slot - maxLocs + 1)), false});
    }
    return items;
}

// Offsets follow from the index in the list, so a card stays put once it is piled. With 10 cards,
// 5 slots and scrollPos 2, card 0 lies on the start and card 2 two startOffset from it; card 6
// lies three endOffset from the end and card 9 on it. The outer slots belong to the piles, which
// leaves cards 3 to 5 between them.
std::vector<ScrollerInfoItem> StackScrollerV2::getstackscrollreverse(int numItems, int scrollPos) const {
    std::vector<ScrollerInfoItem> items;
    for (int i = 0; i < numItems; ++i) {
        int slot = i - scrollPos;
        if (slot <= 0)
            items.push_back({startPos.Translate(startOffset * static_cast<float>(i)), false});
        else if (slot < maxLocs - 1)
            items.push_back({Between(fraction(slot, maxLocs - 1)), true});
        else
            items.push_back({endPos.Translate(endOffset * static_cast<float>(numItems - 1 - i)), true});
    }
    return items;
}

} // namespace quelt

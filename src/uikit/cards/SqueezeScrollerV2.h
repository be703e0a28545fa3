/*
 * A zone whose slots follow from the number of cards alone, so it has no scroll range and answers
 * GetLocs by count.
 */
#pragma once

#include "uikit/cards/ZubBaseScroller.h"

namespace quelt {

// Cards spread evenly between two places, all in view.
class SqueezeScrollerV2 : public ZubBaseScroller {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> startLoc;
    platform::Handle<platform::Object> endLoc;

    void InitializeScroller() override;
    int GetMaxScrollPos(int) override { return 0; }
    std::vector<ScrollerInfoItem> GetScrollerInfoImpl(int numItems, int scrollPos) override;
    std::vector<TransformStruct> GetLocs() override { return GetLocsByCount(); }

private:
    // Filled by InitializeScroller from startLoc and endLoc; until then they hold default
    // transforms.
    TransformStruct startPos;
    TransformStruct endPos;
};

} // namespace quelt

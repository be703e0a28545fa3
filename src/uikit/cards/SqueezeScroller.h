#pragma once

#include "uikit/cards/ZubBaseScroller.h"

namespace quelt {

// How a SqueezeScroller spreads up to so many cards: from start through middle to end.
class SqueezeScrollerLocInfo : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> startLoc;
    platform::Handle<platform::Object> endLoc;
    platform::Handle<platform::Object> midLoc;
    // The largest number of cards it serves.
    int numLocs = 0;

    TransformStruct mStartPos;
    TransformStruct mEndPos;
    TransformStruct mMidPos;

    // t runs from 0 at the start to 1 at the end.
    TransformStruct Lerp(float t) const;
};

// A hand of cards: all of them in view, closer together the more there are.
class SqueezeScroller : public ZubBaseScroller {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // By rising number of cards; the last one serves whatever is beyond.
    std::vector<SqueezeScrollerLocInfo> locinfo;

    void InitializeScroller() override;
    TransformStruct GetLoc(int idx) override { return LocOf(idx, Count()); }
    int GetMaxScrollPos(int) override { return 0; }
    std::vector<ScrollerInfoItem> GetScrollerInfoImpl(int numItems, int scrollPos) override;

private:
    TransformStruct LocOf(int idx, int count) const;
};

} // namespace quelt

/*
 * Spreads cards along two legs, start to middle and middle to end, with the entry of locinfo
 * chosen by the number of cards. InitializeScroller has to fill in the places before a layout is
 * asked for. GetLoc and GetScrollerInfoImpl then both go through LocOf, so they agree.
 */
#include "uikit/cards/SqueezeScroller.h"

#include "platform/core/scene/Object.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member infoMembers[] = {
    Field<&SqueezeScrollerLocInfo::startLoc>("startLoc"),
    Field<&SqueezeScrollerLocInfo::endLoc>("endLoc"),
    Field<&SqueezeScrollerLocInfo::midLoc>("midLoc"),
    Field<&SqueezeScrollerLocInfo::numLocs>("numLocs"),
};
const zub::Member members[] = {Field<&SqueezeScroller::locinfo>("locinfo")};

} // namespace

const zub::MemberTable SqueezeScrollerLocInfo::Members{"SqueezeScrollerLocInfo", nullptr, infoMembers};
const zub::MemberTable SqueezeScroller::Members{"SqueezeScroller", &ZubBaseScroller::Members, members};

TransformStruct SqueezeScrollerLocInfo::Lerp(float t) const {
    // Each half of t covers a whole leg: 0.75 gives (0.75 - 0.5) * 2 = 0.5, halfway from middle to
    // end.
    return t >= 0.5f ? TransformStruct::Lerp(mMidPos, mEndPos, (t - 0.5f) * 2)
                     : TransformStruct::Lerp(mStartPos, mMidPos, t * 2);
}

void SqueezeScroller::InitializeScroller() {
    for (SqueezeScrollerLocInfo& info : locinfo) {
        info.mStartPos = GetTrs(info.startLoc, info.mStartPos);
        info.mEndPos = GetTrs(info.endLoc, info.mEndPos);
        info.mMidPos = GetTrs(info.midLoc, info.mMidPos);
    }
}

std::vector<ScrollerInfoItem> SqueezeScroller::GetScrollerInfoImpl(int numItems, int) {
    std::vector<ScrollerInfoItem> items;
    for (int i = 0; i < numItems; ++i) items.push_back({LocOf(i, numItems), true});
    return items;
}

TransformStruct SqueezeScroller::LocOf(int idx, int count) const {
    // A single card would divide 0 by 0 below.
    if (count == 1) return locinfo.at(0).mMidPos;
    // With entries for 5 and 10 cards, 7 cards take the second, and so do 12, as the loop stops at
    // the last.
    std::size_t entry = 0;
    while (entry + 1 < locinfo.size() && locinfo[entry].numLocs < count) ++entry;
    return locinfo.at(entry).Lerp(static_cast<float>(idx) / static_cast<float>(count - 1));
}

} // namespace quelt

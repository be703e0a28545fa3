#include "uikit/cards/StackScroller.h"

#include "platform/core/scene/Object.h"
#include "uikit/anim/ZubAnimController.h"

#include <algorithm>

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&StackScroller::offset1>("offset1"),
    Field<&StackScroller::offset2>("offset2"),
    Required(Field<&StackScroller::startLoc>("startLoc")),
    Required(Field<&StackScroller::endLoc>("endLoc")),
    Required(Field<&StackScroller::numLocs>("numLocs")),
    Field<&StackScroller::centerLocLerpMulty>("centerLocLerpMulty"),
    Field<&StackScroller::locIsTop>("locIsTop"),
    Field<&StackScroller::LerpMiddle>("LerpMiddle"),
};

} // namespace

const zub::MemberTable StackScroller::Members{"StackScroller", &ZubBaseScroller::Members, members};

void StackScroller::InitializeScroller() {
    mStartPos = GetTrs(startLoc, mStartPos);
    mEndPos = GetTrs(endLoc, mEndPos);
    mLocs.clear();
    for (int i = 0; numLocs > 1 && i < numLocs; ++i)
        mLocs.push_back(TransformStruct::Lerp(mStartPos, mEndPos,
                                              static_cast<float>(i) / static_cast<float>(numLocs - 1)));
}

TransformStruct StackScroller::GetLoc(int idx) {
    if (numLocs == 1) return mStartPos.Translate(offset1 * static_cast<float>(idx));
    return locIsTop ? BesideRow(idx) : WithinRow(idx);
}

TransformStruct StackScroller::BesideRow(int idx) {
    int slot = idx - scrollLoc;
    if (slot < 0) return mStartPos.Translate(offset1 * static_cast<float>(-slot));
    if (slot < numLocs) return GetCenterLoc(slot);
    return mEndPos.Translate(offset2 * static_cast<float>(slot - numLocs + 1));
}

TransformStruct StackScroller::WithinRow(int idx) {
    int slot = idx - scrollLoc;
    if (scrollLoc != 0 && slot <= 0) return mStartPos.Translate(offset1 * static_cast<float>(-idx));
    if (slot < numLocs - 1) return GetCenterLoc(slot);
    return mEndPos.Translate(offset2 * static_cast<float>(idx + 1 - Count()));
}

TransformStruct StackScroller::GetCenterLoc(int slot) {
    if (!LerpMiddle || Count() >= numLocs) return mLocs.at(slot);
    float even = static_cast<float>(slot + 1) / static_cast<float>(Count() + 1);
    return TransformStruct::Lerp(mStartPos, mEndPos, centerLocLerpMulty * (even - 0.5f) + 0.5f);
}

bool StackScroller::IsInView(int idx, bool inclusive) {
    int end = scrollLoc + numLocs;
    if (inclusive) return idx >= scrollLoc && idx < end;
    if (idx == 0 && scrollLoc == 0) return true;
    if (idx == Count() - 1 && idx < end) return true;
    return idx > scrollLoc && idx < end - 1;
}

int StackScroller::MaxScrollLoc() {
    return std::max(0, Count() - numLocs);
}

void StackScroller::ScrollToVisible(int idx) {
    if (IsInView(idx, true)) return;
    scrollLoc = idx < scrollLoc ? idx : idx + 1 - numLocs;
}

void StackScroller::ScrollBy(int dx) {
    if ((swiping || scrolling) && animController.AnimController().Executing()) return;
    ZubBaseScroller::ScrollBy(dx);
}

} // namespace quelt

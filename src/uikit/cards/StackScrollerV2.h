#pragma once

#include "uikit/cards/ZubBaseScroller.h"

namespace quelt {

// A row of cards between two places with so many slots in view; cards beyond pile up at the ends. Scrolls by
// cards.
class StackScrollerV2 : public ZubBaseScroller {
public:
    // More cards than slots: piles at both ends; the same, each growing towards its end; or closer together.
    enum class ScrollLerpEnum { Stack = 0, StackReverse = 1, Squeeze = 2 };
    // Fewer cards than slots: in the middle; packed from the start; or in the middle, but from end to end
    // when only one slot stays free.
    enum class CenterLerpEnum { Center = 0, Fixed = 1, Center43 = 2 };

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> startLoc;
    platform::Handle<platform::Object> endLoc;
    // The number of slots in view.
    int maxLocs = 0;
    void SetMaxLocs(int cardsNumber) { maxLocs = cardsNumber; }
    // From card to card of the piles.
    platform::Vector3 startOffset;
    platform::Vector3 endOffset;
    ScrollLerpEnum ScrollLerp = ScrollLerpEnum::Stack;
    CenterLerpEnum CenterLerp = CenterLerpEnum::Center;

    void InitializeScroller() override;
    int GetMaxScrollPos(int numItems) override;
    std::vector<ScrollerInfoItem> GetScrollerInfoImpl(int numItems, int scrollPos) override;
    TransformStruct GetLoc(int idx) override { return GetLocs().at(idx); }
    std::vector<TransformStruct> GetLocs() override { return GetLocsByCount(); }
    int MaxScrollLoc() override { return GetMaxScrollPos(Count()); }

    // Where cards lie between start (0) and end (1) when they fit.
    static std::vector<float> centerLerp(CenterLerpEnum mode, int numItems, int maxLocs);
    std::vector<ScrollerInfoItem> getstackscroll(int numItems, int scrollPos) const;
    std::vector<ScrollerInfoItem> getstackscrollreverse(int numItems, int scrollPos) const;

private:
    TransformStruct Between(float t) const { return TransformStruct::Lerp(startPos, endPos, t); }

    TransformStruct startPos;
    TransformStruct endPos;
};

zub::EnumNames NamesOf(StackScrollerV2::ScrollLerpEnum);
zub::EnumNames NamesOf(StackScrollerV2::CenterLerpEnum);

} // namespace quelt

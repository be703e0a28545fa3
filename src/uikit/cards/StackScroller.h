#pragma once

#include "uikit/cards/ZubBaseScroller.h"

#include <optional>

namespace quelt {

// A row of slots between two places; cards beyond pile up at the ends. Scrolls by cards, also by swipe and
// wheel.
class StackScroller : public ZubBaseScroller {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // From card to card of the piles at the start and the end.
    platform::Vector3 offset1{-0.1f, -0.1f, -0.1f};
    platform::Vector3 offset2{0.1f, 0.1f, 0.1f};
    platform::Handle<platform::Object> startLoc;
    platform::Handle<platform::Object> endLoc;
    // The number of slots in view.
    int numLocs = 0;
    // Below 1 cards in the middle lie closer together.
    float centerLocLerpMulty = 1;
    // Piles begin beside the row. Else they belong to it: the first and the last card of the list lie just on
    // the ends.
    bool locIsTop = true;
    // Fewer cards than slots lie in the middle.
    bool LerpMiddle = false;

    bool EnableSwipe = false;
    bool EnableMouseScroll = false;
    // Cards for ten units of the world.
    int SwipeSensitivity = 1;
    // How far above or below the zone the pointer may be, in the world.
    float MouseScrollThreshold = 3;
    // Cards move in this share of scrollTime then.
    float SwipeModificator = 0.3f;
    float MouseModificator = 0.3f;

    void ScrollBy(int dx) override;
    void InitializeScroller() override;
    int MaxScrollLoc() override;
    bool IsInView(int idx, bool inclusive) override;
    void ScrollToVisible(int idx) override;
    TransformStruct GetLoc(int idx) override;
    // Of the slots in view.
    TransformStruct GetCenterLoc(int slot);

protected:
    void OnFrame() override;

private:
    void ListenSwipe();
    void ListenMouse();
    // Where a point of the screen lies on the zone's plane; nothing when that is too far away.
    std::optional<platform::Vector3> PointOnPlane(platform::Vector2 screenPoint) const;
    void ScrollFaster(int dx, float share);
    TransformStruct BesideRow(int idx);
    TransformStruct WithinRow(int idx);

    TransformStruct mStartPos;
    TransformStruct mEndPos;
    std::vector<TransformStruct> mLocs;
    platform::Vector3 touchBeginPoint;
    int lastOffset = 0;
    bool scrolling = false;
    bool swiping = false;
};

} // namespace quelt

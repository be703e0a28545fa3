#pragma once

#include "uikit/cards/ZubBaseScroller.h"

#include <optional>

namespace quelt {

// Cards on top of each other, the last one uppermost: decks and discard piles.
class PileScroller : public ZubBaseScroller {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> startLoc;
    // From card to card.
    platform::Vector3 offset;
    // Only the top card is in view, else all are.
    bool TopIsInView = false;

    void InitializeScroller() override;
    bool IsInView(int idx, bool inclusive) override;
    TransformStruct GetLoc(int idx) override;
    std::vector<ScrollerInfoItem> GetScrollerInfoImpl(int numItems, int scrollPos) override;

private:
    std::optional<TransformStruct> mLoc;
};

} // namespace quelt

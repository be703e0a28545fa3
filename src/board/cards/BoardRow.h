#pragma once

#include "uikit/cards/StackScrollerV2.h"

namespace quelt {

// A row of cards in the middle of its place, as far from each other when they are few as when they are many.
//
// The two rows of a fight stand back to back: each knows the other one, and together they keep to the middle.
class BoardRow : public StackScrollerV2 {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<BoardRow> opponents;
    // Stands between the rows while both have cards; may be missing.
    platform::Handle<platform::Object> clash;

    std::vector<ScrollerInfoItem> GetScrollerInfoImpl(int numItems, int scrollPos) override;

    // From now on cards may leave and come back without moving the others.
    void KeepGaps();
    void CloseGaps();

protected:
    void OnFrame() override;

private:
    std::vector<ScrollerInfoItem> Centred(int numItems, int scrollPos);
    platform::Vector3 Step();
    platform::Vector3 Shift();

    // The cards that had a place when the gaps began to be kept.
    ElementList kept_;
    platform::Vector3 shift_;
    double pullUntil_ = 0;
};

} // namespace quelt

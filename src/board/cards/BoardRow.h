#pragma once

#include "uikit/cards/StackScrollerV2.h"

namespace quelt {

// A row of cards in the middle of its place, as far from each other when they are few as when they are many.
//
// The two rows of a fight stand back to back: each knows the other one. Together they keep to the middle and
// share their room.
class BoardRow : public StackScrollerV2 {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<BoardRow> opponents;
    // Stands between the rows while both have cards; may be missing.
    platform::Handle<platform::Object> clash;
    // All of each card stays in sight, also when there are more than fit side by side: those on their side
    // get more room than others, and many are shown smaller.
    bool isOpen = false;

    std::vector<ScrollerInfoItem> GetScrollerInfoImpl(int numItems, int scrollPos) override;

    // From now on cards may leave and come back without moving the others.
    void KeepGaps();
    void CloseGaps();

protected:
    void OnFrame() override;

private:
    std::vector<ScrollerInfoItem> Centred(const ElementList& cards, int numItems, int scrollPos);
    void ShareOut(std::vector<ScrollerInfoItem>& items, const ElementList& cards) const;
    bool HasChanged();
    platform::Vector3 Room();
    platform::Vector3 Step();
    platform::Vector3 Length();
    platform::Vector3 Shift();

    // The cards that had a place when the gaps began to be kept.
    ElementList kept_;
    // Of a fight: its shift and its step.
    std::pair<platform::Vector3, platform::Vector3> places_;
    // Of the cards, while some lie on their side and there are more than fit beside each other.
    std::vector<float> widths_;
    double pullUntil_ = 0;
};

} // namespace quelt

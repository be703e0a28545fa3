#pragma once

#include "uikit/cards/StackScrollerV2.h"

namespace quelt {

// A row of cards in the middle of its place, as far from each other when they are few as when they are many.
//
// The two rows of a fight stand back to back: each knows the other one. Together they keep to the middle and
// share their room; when that is full, the whole fight gets smaller.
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
    // Where the fighters of one side stand, and how large they are.
    struct Rank {
        float First = 0, Step = 0, Size = 1;
        bool operator==(const Rank&) const = default;
    };

    std::vector<ScrollerInfoItem> Centred(const ElementList& cards, int numItems, int scrollPos);
    void ShareOut(std::vector<ScrollerInfoItem>& items, const ElementList& cards) const;
    bool HasChanged();
    // The first place and the last one.
    std::pair<platform::Vector3, platform::Vector3> Ends();
    // From place to place.
    platform::Vector3 Step();
    // With so many cards on this side.
    Rank InFight(int cards);

    // The cards that had a place when the gaps began to be kept.
    ElementList kept_;
    Rank rank_;
    // Of the cards, while some lie on their side and there are more than fit beside each other.
    std::vector<float> widths_;
    double changedAt_ = 0, pace_ = 1;
};

} // namespace quelt

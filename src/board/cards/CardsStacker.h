#pragma once

#include "board/cards/ViewCardStacking.h"
#include "uikit/anim/IZubAnim.h"

namespace quelt {

class BoardTable;
class StackCardAnim;
class ViewCard;
class ZubBaseScroller;

// Piles up equal tokens where a row of champions grows long, for players who want that. What is to be piled
// up is decided when the animation's turn comes: only then is it known what lies there.
class CardsStacker : public platform::Component {
public:
    using Scroller = platform::Handle<ZubBaseScroller>;
    using CardObject = ViewCardStacking::CardObject;
    using CardObjects = ViewCardStacking::CardObjects;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<BoardTable> table;

    static platform::Handle<CardsStacker> Instance();

    // Queues the piling up of all rows that need it.
    void ReStack();
    // An animation that takes all piles of these zones apart, before cards of them leave or are hurt.
    AnimPtr GetUnStackInScrollerAnim(const std::vector<Scroller>& scrollers);
    // Takes one card out of its pile at once.
    void UnStackIfPossible(const CardObject& card, bool withRefresh);

private:
    void GetStacks(const Scroller& scroller, StackCardAnim& anim);
    void GetUnStacks(const Scroller& scroller, StackCardAnim& anim);
    CardObjects StackCards(const Scroller& scroller, std::size_t startIndex, ViewCard& base);
    CardObjects GetChilds(const Scroller& scroller, const ViewCard& base);
    void UnStackCard(ViewCard& card, bool withRefresh);
    void UnParentCard(ViewCard& startCard, bool withRefresh);
    platform::Handle<ViewCard> GetMasterFor(const CardObject& card) const;
};

} // namespace quelt

#pragma once

#include "campaign/tutorial/view/IBbView.h"
#include "foundation/ImmutableList.h"
#include "foundation/ImmutableMap.h"

namespace quelt {

// Which card on the table shows which card of a game. Cards that look the same share one: a stack. It never
// changes; an update gives a new map.
class BbCardMap {
public:
    using CardFactory = std::function<BbCardRef()>;
    // Gets the shown card, how many the stack has then, and a card for the one that comes or goes.
    using StackAction = std::function<void(BbCardRef shown, int count, BbCardRef card)>;

    // A card of the game is new or may look different now; `hash` tells how it looks.
    BbCardMap Update(int id, const std::string& hash, const CardFactory& makeCard, const StackAction& unstack,
                     const StackAction& stack) const;
    // Throws for a card that was never recorded.
    BbCardRef GetCard(int id) const { return idMap_[id]; }

private:
    int CountOf(const std::string& hash) const;
    BbCardMap Record(int id, const std::string& hash, BbCardRef card) const;

    zub::ImmutableMap<int, BbCardRef> idMap_;
    zub::ImmutableMap<int, std::string> idHashMap_;
    zub::ImmutableMap<std::string, BbCardRef> hashMap_;
    // Cards stay in the list of a look that they no longer have.
    zub::ImmutableMap<std::string, zub::ImmutableList<int>> hashIdsMap_;
};

} // namespace quelt

/*
 * Tracks which shown card stands for each game card id and how many ids were recorded under each
 * look. Update chooses between keeping, splitting, creating and stacking, calls back for the
 * visible part, and lets Record build the changed copy.
 */
#include "campaign/tutorial/view/BbCardMap.h"

namespace quelt {

int BbCardMap::CountOf(const std::string& hash) const {
    const auto* ids = hashIdsMap_.Find(hash);
    return ids ? static_cast<int>(ids->size()) : 0;
}

BbCardMap BbCardMap::Record(int id, const std::string& hash, BbCardRef card) const {
    BbCardMap changed = *this;
    changed.idMap_ = idMap_.SetItem(id, card);
    changed.idHashMap_ = idHashMap_.SetItem(id, hash);
    changed.hashMap_ = hashMap_.SetItem(hash, card);
    const auto* ids = hashIdsMap_.Find(hash);
    changed.hashIdsMap_ = hashIdsMap_.SetItem(hash, (ids ? *ids : zub::ImmutableList<int>()).Add(id));
    return changed;
}

BbCardMap BbCardMap::Update(int id, const std::string& hash, const CardFactory& makeCard,
                            const StackAction& unstack, const StackAction& stack) const {
    if (const std::string* known = idHashMap_.Find(id)) {
        if (*known == hash) return *this;
        if (CountOf(*known) <= 1) return Record(id, hash, idMap_[id]);
        const BbCardRef single = makeCard();
        // The callback gets the count without the leaving card: a stack of three is reported as 2.
        unstack(hashMap_[*known], CountOf(*known) - 1, single);
        return Record(id, hash, single);
    }
    const BbCardRef* shown = hashMap_.Find(hash);
    if (!shown) return Record(id, hash, makeCard());
    // Record has not run yet, hence the + 1: the second card of a look is reported as 2.
    stack(*shown, CountOf(hash) + 1, makeCard());
    return Record(id, hash, *shown);
}

} // namespace quelt

/*
 * Gathers the ids of three card sets and draws the pool of a draft from them with the shuffle of
 * the rules.
 */
#include "online/gloamdraft/core/DraftPool.h"

#include "cards/CardDatabaseV2.h"
#include "foundation/ZubRandom.h"

#include <algorithm>

namespace quelt {

using QueltServerCore::Expansions;
using QueltServerCore::ICardDatabaseV2;
using QueltServerCore::ListCardsExtensions;

namespace {
// Enough for ten rounds, as each deals two hands of five.
constexpr std::size_t poolSize = 100;
}

std::vector<std::string> DraftCards(const ICardDatabaseV2& cards) {
    return ListCardsExtensions::Ids(ListCardsExtensions::GetCardsBySets(
        cards.Cards(), {Expansions::coreset, Expansions::bramble, Expansions::cinder}));
}

std::vector<std::string> DraftPool(const ICardDatabaseV2& cards, const GloamDraftLogic::RangeFunction& r) {
    std::vector<std::string> pool = DraftCards(cards);
    GloamDraftLogic::Shuffle(pool, r);
    // Cutting after the shuffle makes the choice random; with fewer than 100 ids all of them stay.
    pool.resize(std::min(pool.size(), poolSize));
    return pool;
}

GloamDraftLogic::RangeFunction RangeOf(zub::ZubRandom& random) {
    // For min 3 and max 10 this asks for Range(7) and adds 3.
    return [&random](int min, int max) { return min + random.Range(max - min); };
}

} // namespace quelt

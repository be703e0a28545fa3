#pragma once

#include "online/gloamdraft/core/GloamDraftLogic.h"

namespace QueltServerCore {
class ICardDatabaseV2;
}
namespace zub {
class ZubRandom;
}

namespace quelt {

// All cards that Gloam Drafts are played with, by id.
std::vector<std::string> DraftCards(const QueltServerCore::ICardDatabaseV2& cards);
// The pool of one draft: 100 of them, picked by chance.
std::vector<std::string> DraftPool(const QueltServerCore::ICardDatabaseV2& cards,
                                   const GloamDraftLogic::RangeFunction& r);
// As the rules want it. The generator must outlive it.
GloamDraftLogic::RangeFunction RangeOf(zub::ZubRandom& random);

} // namespace quelt

#pragma once

#include "screens/deckbuilder/controller/DeckBuilderCard.h"

#include <optional>
#include <string>
#include <vector>

namespace quelt::DeckBuilderHelpers {

// Which cards of the pool the player wants to see. What is missing or empty narrows nothing, and neither does
// a choice of everything that there is.
struct CardFilter {
    std::optional<bool> isGold, isFast, isFoiled;
    std::vector<std::string> alignments, expansions, types;
};

bool FilterCard(const CardFilter& filter, const DeckBuilderCard& card);

} // namespace quelt::DeckBuilderHelpers

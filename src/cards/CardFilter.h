#pragma once

#include <string>
#include <vector>

namespace QueltServerCore {

struct DbCard;

// Narrows a list of cards, for DeckCardsRepository::FilterCards. What is left empty narrows nothing, and
// neither does a list that names everything.
struct CardFilter {
    int cost = -1; // any
    std::vector<std::string> alignments, expansions, types;
    // One of them alone: fast champions and all events, or slow champions.
    bool fast = false, slow = false;
    std::string searchText;

    bool FilterCard(const DbCard& card) const;
};

} // namespace QueltServerCore

/*
 * Checks one card against a filter: each criterion is judged by itself, and the card passes if
 * none of them objects.
 */
#include "screens/deckbuilder/controller/DeckBuilderHelpers.h"

#include <algorithm>

namespace quelt::DeckBuilderHelpers {

namespace {

bool allows(std::optional<bool> wanted, bool is) {
    return !wanted || *wanted == is;
}

// `all` is how many there are to choose from.
bool allows(const std::vector<std::string>& chosen, std::size_t all, const std::string& text) {
    // Counts the choices without looking at them: with `all` 2 and two types chosen, a card of
    // some third type passes as well.
    return chosen.empty() || chosen.size() >= all || std::ranges::find(chosen, text) != chosen.end();
}

} // namespace

bool FilterCard(const CardFilter& filter, const DeckBuilderCard& card) {
    return allows(filter.isGold, card.IsGold()) && allows(filter.isFast, card.IsFast) &&
           allows(filter.isFoiled, card.Variant == CardVariant::Foil) &&
           allows(filter.alignments, 4, zub::ToText(card.Alignment)) &&
           allows(filter.expansions, 4, card.Expansion) && allows(filter.types, 2, card.Type);
}

} // namespace quelt::DeckBuilderHelpers

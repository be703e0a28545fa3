/*
 * Decides whether one card passes a filter: independent checks are joined by a logical and, each
 * passing when its setting is unset, and the text search runs last, after the cheaper comparisons.
 */
#include "cards/CardFilter.h"

#include "cards/DeckCardsRepository.h"
#include "foundation/Text.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

bool names(const std::vector<std::string>& choices, std::size_t all, const std::string& value) {
    return choices.empty() || choices.size() >= all || std::ranges::find(choices, value) != choices.end();
}

// The isFast flag counts only in the regular sets; a champion of another set is treated as slow
// even when it carries the flag.
bool isFastChampion(const DbCard& card) {
    const auto isOfSet = [&](Expansions set) { return zub::ToText(set) == card.expansion; };
    return card.isFast && std::ranges::any_of(DeckCardsRepository::RegularSets, isOfSet);
}

// Both flags set or both clear ask for no speed. With fast alone every card that is no champion
// passes; with slow alone events fail.
bool hasSpeed(const CardFilter& filter, const DbCard& card) {
    if (filter.fast == filter.slow) return true;
    if (card.type == "champion") return isFastChampion(card) == filter.fast;
    return filter.fast || card.type != "event";
}

bool hasText(const CardFilter& filter, const DbCard& card) {
    const std::string text = zub::ToLower(filter.searchText);
    const std::string name = zub::ToLower(card.name);
    const std::string* const texts[] = {&name,         &card.type,      &card.subtype,
                                        &card.rulings, &card.rulesText, &card.discardPileText};
    return std::ranges::any_of(texts, [&](const auto* one) { return one->find(text) != std::string::npos; });
}

} // namespace

bool CardFilter::FilterCard(const DbCard& card) const {
    return (cost == -1 || cost == card.cost) && names(alignments, 4, card.alignment) &&
           names(expansions, 4, card.expansion) && names(types, 2, card.type) && hasSpeed(*this, card) &&
           hasText(*this, card);
}

} // namespace QueltServerCore

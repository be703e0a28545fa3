#pragma once

#include "cards/ValidationResults.h"

#include <string>
#include <vector>

namespace QueltServerCore {

class Deck;
struct DbCard;

// One copy of a card as deck rules see it.
struct ScriptDeckItem {
    std::string Name, FullName; // string id, display name
    std::string Expansion;
    int Cost = 0;
    std::string Alignment;
};

// A deck as deck rules see it: one item for each copy.
struct ScriptDeck {
    std::vector<ScriptDeckItem> Items;

    ScriptDeck() = default;
    // Throws when a card has no record.
    ScriptDeck(const Deck& deck, const std::vector<DbCard>& cards);
};

// The rules from which formats are put together, in scripts as the global "rules".
struct DeckRules {
    ValidationResults MaxCards(const ScriptDeck& deck, int maxCardCount) const;
    ValidationResults MinCards(const ScriptDeck& deck, int minCardCount) const;
    ValidationResults Exact(const ScriptDeck& deck, int exactCardsCount) const;
    // Limits the copies of each card.
    ValidationResults MaxNum(const ScriptDeck& deck, int maxDuplicates) const;
    // Allows only these card sets.
    ValidationResults Exp(const ScriptDeck& deck, const std::vector<std::string>& expansions) const;
    ValidationResults Ban(const ScriptDeck& deck, const std::vector<std::string>& banned) const;
    // Two cards of cost 1 for each free one, within each alignment.
    ValidationResults Gold2Free1(const ScriptDeck& deck) const;
};

// The same for the cards of a pool, whose banned ones are told by their string ids.
struct PoolGenerator : private DeckRules {
    using DeckRules::Exp, DeckRules::Gold2Free1, DeckRules::MaxCards, DeckRules::MaxNum, DeckRules::MinCards;
    ValidationResults Ban(const ScriptDeck& deck, const std::vector<std::string>& names) const;
};

// What Gold2Free1 and the Constructed rules say about an alignment with too many free cards.
std::string TooManyFreeCards(const std::string& alignment);

} // namespace QueltServerCore

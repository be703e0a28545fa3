/*
 * Checks decks against single format rules and words the failures. A Deck is first spread into a
 * ScriptDeck with one item per copy, so the rules count items instead of adding up counts. Each
 * rule returns a ValidationResults that is empty when the deck passes, mostly by way of unless.
 * The set and ban rules share offending, which collects the texts to report, and banned, which
 * joins them into one sentence.
 */
#include "cards/DeckRules.h"

#include "cards/CardDatabaseV2.h"
#include "cards/Deck.h"
#include "foundation/Text.h"

#include <algorithm>
#include <fmt/core.h>
#include <map>

namespace QueltServerCore {

namespace {

// Callers format the message before the call, so it is built even when the deck passes and is then
// dropped.
ValidationResults unless(bool passes, std::string message) {
    return passes ? ValidationResults() : ValidationResults(std::move(message));
}

bool contains(const std::vector<std::string>& texts, const std::string& text) {
    return std::ranges::find(texts, text) != texts.end();
}

// Each text of those cards whose `key` is in the list, or is not: the first time it occurs.
std::vector<std::string> offending(const ScriptDeck& deck, const std::vector<std::string>& list,
                                   bool isListed, std::string ScriptDeckItem::*key,
                                   std::string ScriptDeckItem::*text) {
    // The member pointers let one loop serve both kinds of rule: with isListed true the list
    // forbids, with false it allows. If only coreset is allowed, a deck of coreset, cinder and
    // cinder yields cinder once.
    std::vector<std::string> found;
    for (const ScriptDeckItem& item : deck.Items)
        if (contains(list, item.*key) == isListed && !contains(found, item.*text))
            found.push_back(item.*text);
    return found;
}

ValidationResults banned(const std::vector<std::string>& texts, std::string_view separator) {
    return unless(texts.empty(),
                  fmt::format("{} {} banned", zub::Join(texts, separator), texts.size() > 1 ? "are" : "is"));
}

int deckSize(const ScriptDeck& deck) {
    return static_cast<int>(deck.Items.size());
}

} // namespace

// The receiver stays as it is, so a caller must keep the returned value or the errors are lost.
ValidationResults ValidationResults::AddErrors(const std::vector<std::string>& errors) const {
    ValidationResults sum = *this;
    sum.errors_.insert(sum.errors_.end(), errors.begin(), errors.end());
    return sum;
}

ScriptDeck::ScriptDeck(const Deck& deck, const std::vector<DbCard>& cards) {
    // CardCount throws for an oversized deck, so this happens before any copies are made.
    Items.reserve(static_cast<std::size_t>(deck.CardCount()));
    for (const DeckItem& item : deck.Items) {
        // The item's fields are taken from the record found here, not from the deck line.
        const DbCard& card = ListCardsExtensions::ById(cards, item.Name);
        // A negative count would turn into a huge size in the cast, so it is raised to zero first.
        Items.insert(Items.end(), static_cast<std::size_t>(std::max(item.Count, 0)),
                     {card.stringId, card.name, card.expansion, card.cost, card.alignment});
    }
}

ValidationResults DeckRules::MaxCards(const ScriptDeck& deck, int maxCardCount) const {
    return unless(deckSize(deck) <= maxCardCount,
                  fmt::format("Deck can't have more than {} cards", maxCardCount));
}

ValidationResults DeckRules::MinCards(const ScriptDeck& deck, int minCardCount) const {
    return unless(deckSize(deck) >= minCardCount,
                  fmt::format("Deck can't have less than {} cards", minCardCount));
}

ValidationResults DeckRules::Exact(const ScriptDeck& deck, int exactCardsCount) const {
    return unless(deckSize(deck) == exactCardsCount,
                  fmt::format("Deck must have exactly {} cards", exactCardsCount));
}

ValidationResults DeckRules::MaxNum(const ScriptDeck& deck, int maxDuplicates) const {
    std::map<std::string_view, int> copies;
    int most = 0;
    // The count is raised before it is compared: ids A, B, A give 1, 1, 2, so most ends at 2. The
    // map's keys are views into the deck's strings, which outlive it.
    for (const ScriptDeckItem& item : deck.Items) most = std::max(most, ++copies[item.Name]);
    // An empty deck passes whatever the limit is, even a negative one.
    return unless(deck.Items.empty() || most <= maxDuplicates,
                  fmt::format("Deck can't have more than {} card copies", maxDuplicates));
}

ValidationResults DeckRules::Exp(const ScriptDeck& deck, const std::vector<std::string>& expansions) const {
    return banned(offending(deck, expansions, false, &ScriptDeckItem::Expansion, &ScriptDeckItem::Expansion),
                  ",");
}

ValidationResults DeckRules::Ban(const ScriptDeck& deck, const std::vector<std::string>& names) const {
    // Cards are matched by string id but reported by display name, so two banned cards that share
    // a display name appear once.
    return banned(offending(deck, names, true, &ScriptDeckItem::Name, &ScriptDeckItem::FullName), ", ");
}

ValidationResults PoolGenerator::Ban(const ScriptDeck& deck, const std::vector<std::string>& names) const {
    return banned(offending(deck, names, true, &ScriptDeckItem::Name, &ScriptDeckItem::Name), ",");
}

ValidationResults DeckRules::Gold2Free1(const ScriptDeck& deck) const {
    ValidationResults results;
    // Only these four alignments are examined; free cards of another one are not limited here.
    for (const char* alignment : {"good", "evil", "sage", "wild"}) {
        const auto copiesOfCost = [&](int cost) {
            return std::ranges::count_if(deck.Items, [&](const ScriptDeckItem& item) {
                return item.Cost == cost && item.Alignment == alignment;
            });
        };
        // Two free cards need four of cost 1, so three give an error. With no free cards the test
        // is 0 < 0 at the lowest, and the alignment passes.
        if (copiesOfCost(1) < 2 * copiesOfCost(0)) results = results.Add(TooManyFreeCards(alignment));
    }
    return results;
}

std::string TooManyFreeCards(const std::string& alignment) {
    return fmt::format(
        "You need (at least) two {0} (1) cost cards for each (0) cost card of the {0} alignment "
        "to play this deck in Constructed games",
        alignment);
}

} // namespace QueltServerCore

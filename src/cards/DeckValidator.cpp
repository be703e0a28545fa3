/*
 * Checks a deck against the rules of Constructed games, using a card table given as JSON. ForTable
 * parses the table once and returns a checker that can be used for many decks; Validate does both
 * steps for a single deck. The checker joins deck lines with card records, runs the free card and
 * ban checks on the result, and checks the size on the deck itself.
 */
#include "cards/DeckValidator.h"

#include "cards/Deck.h"
#include "cards/DeckRules.h"
#include "foundation/Members.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Text.h"

#include <algorithm>
#include <fmt/core.h>

namespace QueltServerCore {

namespace {

constexpr int minCards = 60;

// One card of the card table, as far as Constructed games care.
struct ValidationData : zub::Bindable {
    std::string Name, FullName; // string id, display name
    int Cost = 0;
    std::string Alignment;
    bool Banned = false;

    const zub::MemberTable& GetMembers() const override {
        // The JSON key "Name" fills FullName, while Name comes from "StringId". Swapping them
        // would break the join with the deck, which goes by string id.
        static const zub::Member members[] = {
            zub::Field<&ValidationData::Name>("StringId"), zub::Field<&ValidationData::FullName>("Name"),
            zub::Field<&ValidationData::Cost>("Cost"), zub::Field<&ValidationData::Alignment>("Alignment"),
            zub::Field<&ValidationData::Banned>("Banned")};
        static const zub::MemberTable table{"ValidationData", nullptr, members};
        return table;
    }
};

// One line of the deck together with the record of its card.
struct Entry {
    // Wider than the deck's int, so that sums and the doubling in checkFreeCards don't overflow.
    long long Count;
    // Points into the card table, which must outlive the entry.
    const ValidationData* Card;
};

// Lines whose card has no record drop out here, so the checks that use the entries don't see them.
std::vector<Entry> join(const Deck& deck, const std::vector<ValidationData>& cards) {
    std::vector<Entry> entries;
    for (const DeckItem& item : deck.Items)
        for (const ValidationData& card : cards)
            if (card.Name == item.Name) entries.push_back({item.Count, &card});
    return entries;
}

ValidationResults checkFreeCards(const std::vector<Entry>& entries) {
    struct Group {
        std::string Alignment;
        long long Free = 0, Gold = 0;
    };
    std::vector<Group> groups;
    for (const auto& [count, card] : entries) {
        auto group = std::ranges::find(groups, card->Alignment, &Group::Alignment);
        // Groups arise from the cards' own alignments, in deck order, so no fixed list of
        // alignments is needed.
        if (group == groups.end()) group = groups.insert(group, {card->Alignment});
        if (card->Cost == 0) group->Free += count;
        if (card->Cost == 1) group->Gold += count;
    }
    ValidationResults results;
    // One free card with one of cost 1 fails, as 1 < 2; with two it passes. A group with neither
    // has 0 on both sides and passes.
    for (const Group& group : groups)
        if (group.Gold < 2 * group.Free) results = results.Add(TooManyFreeCards(group.Alignment));
    return results;
}

ValidationResults checkBanned(const std::vector<Entry>& entries) {
    std::vector<std::string> names;
    for (const auto& [count, card] : entries)
        if (card->Banned) names.push_back(card->FullName);
    if (names.empty()) return {};
    return ValidationResults(fmt::format("In Constructed, {} {} banned.", zub::Join(names, ", "),
                                         names.size() > 1 ? "are" : "is"));
}

// Cards without a record count too.
ValidationResults checkSize(const Deck& deck) {
    // Counts are added as they stand, so 59 copies give the error and 60 don't.
    long long total = 0;
    for (const DeckItem& item : deck.Items) total += item.Count;
    if (total >= minCards) return {};
    return ValidationResults(fmt::format("You need (at least) {} cards in your deck.", minCards));
}

} // namespace

ValidationResults DeckValidator::Validate(const Deck& deckCards, std::string_view data) {
    // The table is parsed anew on each call; for many decks, keep the function from ForTable.
    return ForTable(data)(deckCards);
}

std::function<ValidationResults(const Deck&)> DeckValidator::ForTable(std::string_view data) {
    using Cards = std::vector<ValidationData>;
    // The returned function shares ownership of the parsed table, so copies of it don't copy the
    // records and it doesn't depend on the text afterwards.
    const auto cards = std::make_shared<const Cards>(zub::ObjectExtensions::DeSerializeJson<Cards>(data));
    return [cards](const Deck& deck) {
        const std::vector<Entry> entries = join(deck, *cards);
        // The order of the calls is the order of the messages: free cards, banned cards, size. A
        // deck can get all three.
        return checkFreeCards(entries).Add(checkBanned(entries)).Add(checkSize(deck));
    };
}

} // namespace QueltServerCore

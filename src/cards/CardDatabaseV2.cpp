/*
 * Reads the card records from JSON text into a list and offers lookups on such lists. The
 * constructor loads the resource and readCard turns each record into a DbCard, with small helpers
 * that bring texts and numbers into one form. Lookups work on whatever list they are given, so
 * filtered lists can be searched too. Malformed data is reported by exceptions.
 */
#include "cards/CardDatabaseV2.h"

#include "cards/EnumWord.h"
#include "cards/IXmlLoader.h"
#include "foundation/Errors.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Text.h"

#include <algorithm>
#include <fmt/core.h>
#include <nlohmann/json.hpp>

namespace QueltServerCore {

namespace {

using Json = nlohmann::ordered_json;

// The member as text, whatever its JSON kind: null is the empty text.
std::string textOf(const Json& record, const char* key) {
    const auto member = record.find(key);
    // A missing member is an error, while a null one is allowed; optional members must be checked
    // before this is called.
    if (member == record.end())
        throw zub::FormatError(fmt::format("A card record lacks {}: {}", key, record.dump()));
    if (member->is_null()) return {};
    // Other kinds are written out as JSON, so the number 3 gives the same text as the string "3".
    return member->is_string() ? member->get<std::string>() : member->dump();
}

std::string trimmed(const Json& record, const char* key) {
    return std::string(zub::Trim(textOf(record, key)));
}

std::string lowered(const Json& record, const char* key) {
    return zub::ToLower(trimmed(record, key));
}

std::optional<int> numberOf(const Json& record, const char* key) {
    const std::string text = textOf(record, key);
    // Null and the empty string both mean that there is no number, which differs from 0.
    return text.empty() ? std::nullopt : std::optional(zub::ParseInt(text));
}

DbCard readCard(const Json& record) {
    DbCard card;
    card.name = trimmed(record, "Name");
    // The id is kept exactly as written, without trimming, and ById compares it exactly.
    card.stringId = textOf(record, "StringId");
    // A card without a cost counts as 0, whereas missing offense or defense below stays missing.
    card.cost = numberOf(record, "Cost").value_or(0);
    card.alignment = lowered(record, "Alignment");
    card.type = lowered(record, "Type");
    card.subtype = lowered(record, "Subtype");
    card.offense = numberOf(record, "Offense");
    card.defense = numberOf(record, "Defense");
    card.gemColor = lowered(record, "GemColor");
    card.rarity = lowered(record, "Rarity");
    card.rulings = trimmed(record, "Rulings");
    card.rulesText = trimmed(record, "RulesText");
    card.discardPileText = trimmed(record, "DiscardPileText");
    card.expansion = lowered(record, "Expansion");
    card.isFast = zub::ParseBool(textOf(record, "IsFast"));
    // Image is the one member that a record may leave out, hence the check before textOf can
    // throw. When it is absent, null or blank, the id serves as the picture name.
    card.image = record.contains("Image") ? trimmed(record, "Image") : std::string();
    if (card.image.empty()) card.image = card.stringId;
    return card;
}

} // namespace

zub::EnumNames NamesOf(Expansions) {
    using enum Expansions;
    // Static, so that the table still exists after the call returns. ToExpansions finds sets by
    // these words, so they must match the lowered text of the records.
    static constexpr zub::EnumName names[] = {{"coreset", int(coreset)}, {"bramble", int(bramble)},
                                              {"cinder", int(cinder)},   {"campaign", int(campaign)},
                                              {"custom", int(custom)},   {"thistle", int(thistle)}};
    return names;
}

bool DbCard::IsChampion() const {
    // Lowers the type again because the fields are public and a DbCard need not come from
    // readCard.
    return zub::ToLower(type) == "champion";
}

std::string DbCard::ToString() const {
    // A missing value prints as nothing, so it can be told from a printed 0.
    const auto number = [](const std::optional<int>& value) {
        return value ? std::to_string(*value) : std::string();
    };
    return fmt::format("{} ({}), cost: {}, {}, {} ({}), of. {}, def. {}, {}", name, stringId, cost, alignment,
                       type, subtype, number(offense), number(defense), rarity);
}

CardDatabaseV2::CardDatabaseV2(IXmlLoader& loader) {
    const Json records = zub::ObjectExtensions::ParseJson(loader.LoadFile("CardsDB", "txt"));
    if (!records.is_array()) throw zub::FormatError("CardsDB must be an array of card records");
    // One record that cannot be read makes the constructor throw, so no database with only part of
    // the cards comes into being. The loader is not kept.
    std::ranges::transform(records, std::back_inserter(cards_), readCard);
}

std::vector<DbCard> ListCardsExtensions::GetCardsBySets(const std::vector<DbCard>& cards,
                                                        const std::vector<Expansions>& sets) {
    std::vector<DbCard> result;
    std::ranges::copy_if(cards, std::back_inserter(result), [&](const DbCard& card) {
        // The set name of each card is converted, so a single card with an unknown set makes the
        // whole call throw. An empty list of sets selects nothing.
        return std::ranges::find(sets, ToExpansions(card.expansion)) != sets.end();
    });
    return result;
}

const DbCard& ListCardsExtensions::ById(const std::vector<DbCard>& cards, std::string_view stringId) {
    // Goes through the list from the front; of records with the same id the first wins.
    const auto card = std::ranges::find(cards, stringId, &DbCard::stringId);
    if (card == cards.end()) throw zub::ArgumentError(fmt::format("card {} not found", stringId));
    // The reference points into the caller's list and is valid only as long as that list lives and
    // is not reallocated.
    return *card;
}

std::vector<std::string> ListCardsExtensions::Ids(const std::vector<DbCard>& cards) {
    std::vector<std::string> ids;
    for (const DbCard& card : cards) ids.push_back(card.stringId);
    return ids;
}

Expansions ListCardsExtensions::ToExpansions(std::string_view text) {
    try {
        // The parser's FormatError is replaced by an ArgumentError that names the text, so callers
        // have one error type for an unknown set.
        return ParseEnumWord<Expansions>(text);
    } catch (const zub::FormatError&) {
        throw zub::ArgumentError(fmt::format("Cannot convert \"{}\" to 'Expansions' enum", text));
    }
}

} // namespace QueltServerCore

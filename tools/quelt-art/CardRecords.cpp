/*
 * Turns a JSON table of cards into face records, in the order of the table. ReadCards hands each
 * entry to readCard together with one map of counters, which lives for a single call and numbers
 * the cards of each expansion. Missing fields are mostly allowed, but errors in the JSON or in a
 * number end the whole reading with a FormatError.
 */
#include "CardRecords.h"

#include "foundation/Errors.h"

#include <charconv>
#include <fmt/format.h>
#include <map>
#include <nlohmann/json.hpp>

namespace art_build {

namespace {

using nlohmann::json;

// Every value counts in its text form.
std::string textOf(const json& record, const char* key) {
    // A missing key and a null both give an empty text. Strings come without quotes, other values
    // as JSON writes them: 3 becomes "3", true becomes "true".
    const auto found = record.find(key);
    if (found == record.end() || found->is_null()) return {};
    return found->is_string() ? found->get<std::string>() : found->dump();
}

std::string lowerOf(const json& record, const char* key) {
    std::string text = textOf(record, key);
    for (char& c : text) {
        if (c >= 'A' && c <= 'Z') c = static_cast<char>(c - 'A' + 'a');
    }
    return text;
}

std::optional<int> numberOf(const json& record, const char* key) {
    const std::string text = textOf(record, key);
    if (text.empty()) return std::nullopt;
    int value = 0;
    // A value too large for an int fails here as well.
    if (std::from_chars(text.data(), text.data() + text.size(), value).ec != std::errc())
        throw zub::FormatError(
            fmt::format("{} of the card {} is no number: {}", key, textOf(record, "StringId"), text));
    return value;
}

FaceRecord readCard(const json& record, std::map<std::string, int>& setSizes) {
    FaceRecord card;
    // The id is the one field that must be there and be a string; otherwise the exception is
    // translated in ReadCards.
    card.Id = record.at("StringId").get<std::string>();
    card.Name = textOf(record, "Name");
    card.Alignment = lowerOf(record, "Alignment");
    card.Subtype = lowerOf(record, "Subtype");
    card.Type = lowerOf(record, "Type");
    card.Cost = numberOf(record, "Cost").value_or(0);
    card.Offense = numberOf(record, "Offense");
    card.Defense = numberOf(record, "Defense");
    card.Words = {textOf(record, "RulesText"), textOf(record, "DiscardPileText")};
    card.Rarity = lowerOf(record, "Rarity");
    card.Expansion = lowerOf(record, "Expansion");
    card.Figure = textOf(record, "Icon");
    card.Fast = lowerOf(record, "IsFast") == "true";
    card.Token = card.Id.ends_with("_token");
    // Needs Expansion and Token set above. Tokens neither get a number nor use one up, and a new
    // card in mid-table renumbers the later ones of its set.
    if (!card.Token) card.Number = fmt::format("{:03}", ++setSizes[card.Expansion]);
    return card;
}

} // namespace

std::vector<FaceRecord> ReadCards(std::string_view text) {
    try {
        std::vector<FaceRecord> cards;
        std::map<std::string, int> setSizes;
        for (const json& record : json::parse(text)) cards.push_back(readCard(record, setSizes));
        return cards;
    } catch (const json::exception& error) {
        throw zub::FormatError(std::string("The card table cannot be read: ") + error.what());
    }
}

} // namespace art_build

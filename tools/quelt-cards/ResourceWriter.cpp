#include "ResourceWriter.h"

#include "cards/DeckStruct.h"
#include "foundation/Errors.h"
#include "foundation/Text.h"

#include <fstream>
#include <nlohmann/json.hpp>
#include <sstream>

namespace {

using Json = nlohmann::ordered_json;
using Path = std::filesystem::path;

void write(const Path& path, const std::string& text) {
    std::ofstream file(path, std::ios::binary);
    file << text;
    if (!file.flush()) throw zub::Error("can't write " + path.string());
}

std::string xmlText(const pugi::xml_document& document) {
    std::ostringstream text;
    document.save(text, "  ", pugi::format_default | pugi::format_no_declaration);
    return text.str();
}

// The colour of the gem that tells the rarity.
std::string gemColor(const std::string& rarity) {
    if (rarity == "legendary") return "orange";
    if (rarity == "rare") return "blue";
    return rarity == "uncommon" ? "green" : "gray";
}

Json record(const Card& card) {
    Json json;
    json["Name"] = card.Name;
    json["StringId"] = card.Id;
    json["Cost"] = card.Cost;
    json["Alignment"] = card.Alignment;
    json["Type"] = card.IsChampion ? "champion" : "event";
    json["Subtype"] = zub::ToLower(zub::Join(card.Kinds, " "));
    json["Offense"] = card.IsChampion ? std::to_string(card.Offense) : "";
    json["Defense"] = card.IsChampion ? std::to_string(card.Defense) : "";
    json["GemColor"] = gemColor(card.Rarity);
    json["Rarity"] = card.Rarity;
    json["Rulings"] = card.Rulings;
    json["RulesText"] = card.RulesText;
    json["DiscardPileText"] = card.RecallText;
    json["Expansion"] = card.Set;
    json["IsFast"] = card.IsFast();
    json["Icon"] = card.Icon; // for the painter of the card pictures
    return json;
}

void writeDefinitions(const Path& folder, const Cards& cards) {
    const Path definitions = folder / "CardsMain", evaluations = definitions / "AiEvals";
    std::filesystem::remove_all(definitions); // a card may have been renamed
    std::filesystem::create_directories(evaluations);
    std::string ids;
    for (const auto& card : cards) {
        write(definitions / (card->Id + ".xml"), xmlText(card->Definition));
        write(evaluations / (card->Id + "_ai_normal.txt"), xmlText(card->Evaluations));
        ids += card->Id + "\n";
    }
    write(folder / "Evals.txt", ids);
}

void writeKeywords(const Path& folder, const Cards& cards, const std::vector<Keyword>& keywords) {
    Json descriptions = Json::object(), map = Json::object();
    for (const Keyword& keyword : keywords) descriptions[keyword.Name] = keyword.Description;
    for (const auto& card : cards)
        if (!card->Keywords.empty()) map[card->Id] = card->Keywords;
    write(folder / "KeywordDescriptions.txt", descriptions.dump(1) + "\n");
    write(folder / "CardKeywordsMap.txt", map.dump(1) + "\n");
}

void writeDecks(const Path& folder, const std::vector<ReadyDeck>& decks) {
    Json list = Json::array();
    for (const ReadyDeck& deck : decks)
        list.push_back(
            {{"Name", deck.Name}, {"Deck", QueltServerCore::DeckShareText::Write(deck.Cards.Items)}});
    write(folder / "ComputerDecks.txt", list.dump(1) + "\n");
}

} // namespace

std::string CardTable(const Cards& cards) {
    Json records = Json::array();
    for (const auto& card : cards) records.push_back(record(*card));
    return records.dump(1) + "\n";
}

void WriteResources(const Path& folder, const Cards& cards, const std::vector<Keyword>& keywords,
                    const std::vector<ReadyDeck>& decks) {
    std::filesystem::create_directories(folder);
    write(folder / "CardsDB.txt", CardTable(cards));
    writeDefinitions(folder, cards);
    writeKeywords(folder, cards, keywords);
    writeDecks(folder, decks);
}

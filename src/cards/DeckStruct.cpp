#include "cards/DeckStruct.h"

#include "cards/IXmlLoader.h"
#include "foundation/Base64.h"
#include "foundation/Errors.h"
#include "foundation/ListExtensions.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/ZubRandom.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace QueltServerCore {

using Json = nlohmann::ordered_json;

std::string DeckShareText::Write(const std::vector<DeckItem>& items) {
    Json list = Json::array();
    for (const DeckItem& item : items) list.push_back({{"c", item.Count}, {"n", item.Name}});
    return zub::ToBase64(zub::ObjectExtensions::PrintJson(list));
}

std::vector<DeckItem> DeckShareText::Read(std::string_view text) {
    const std::string json = zub::FromBase64(text);
    std::vector<DeckItem> items;
    if (json.empty()) return items;
    try {
        const Json list = zub::ObjectExtensions::ParseJson(json);
        if (!list.is_array()) throw zub::FormatError("A shared deck must be a list");
        for (const Json& record : list)
            items.push_back(
                {record.value("n", std::string()), DeckItem::VARIANT_REGULAR, record.value("c", 0)});
    } catch (const Json::exception& error) {
        throw zub::FormatError(error.what());
    }
    return items;
}

std::vector<DeckItem> DeckShareText::ReadJoined(std::string_view text) {
    std::vector<DeckItem> joined;
    for (DeckItem& item : Read(text)) {
        const auto same = std::ranges::find(joined, item.Name, &DeckItem::Name);
        if (same == joined.end())
            joined.push_back(std::move(item));
        else
            same->Count += item.Count;
    }
    return joined;
}

} // namespace QueltServerCore

namespace QueltCampaignCore {

using QueltServerCore::Deck;
using QueltServerCore::DeckItem;

DeckStruct DeckStruct::FromBase64(std::string_view text) {
    const Deck deck(QueltServerCore::DeckShareText::Read(text));
    DeckStruct result;
    result.Cards.reserve(static_cast<std::size_t>(deck.CardCount()));
    for (const DeckItem& item : deck.Items) {
        if (item.Count < 0) throw zub::ArgumentError("count");
        result.Cards.insert(result.Cards.end(), static_cast<std::size_t>(item.Count), item.Name);
    }
    return result;
}

DeckStruct DeckStruct::Named(std::string name) const {
    DeckStruct copy = *this;
    copy.Name = std::move(name);
    return copy;
}

DeckStruct DeckStruct::AddRange(const std::vector<std::string>& cards) const {
    DeckStruct copy = *this;
    copy.Cards.insert(copy.Cards.end(), cards.begin(), cards.end());
    return copy;
}

DeckStruct DeckStruct::Shuffle(int seed) const {
    DeckStruct copy = *this;
    zub::ZubRandom random(seed);
    zub::ShuffleList(copy.Cards, random);
    return copy;
}

DeckStruct DeckStruct::Choose(int count, int seed) const {
    DeckStruct chosen(Shuffle(seed).Cards);
    chosen.Cards.resize(std::min(chosen.Cards.size(), static_cast<std::size_t>(std::max(count, 0))));
    return chosen;
}

DeckStruct DeckStruct::Multiply(int multiplier) const {
    DeckStruct copy = *this;
    for (int i = 1; i < multiplier; ++i) copy = copy.AddRange(Cards);
    return copy;
}

QueltServerCore::DeckOptions DeckStruct::GetDeck(const DeckStruct& hand) const {
    QueltServerCore::DeckOptions options(Deck::FromIds(Cards), Deck::FromIds(hand.Cards).Items);
    options.Shuffle = false;
    return options;
}

std::vector<DeckStruct> ComputerDecks(QueltServerCore::IXmlLoader& loader) {
    std::vector<DeckStruct> decks;
    for (const auto& entry : zub::ObjectExtensions::ParseJson(loader.LoadFile("ComputerDecks", "txt")))
        decks.push_back(DeckStruct::FromBase64(entry.at("Deck").get<std::string>()).Named(entry.at("Name")));
    return decks;
}

} // namespace QueltCampaignCore

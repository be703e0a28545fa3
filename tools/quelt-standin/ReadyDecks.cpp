#include "ReadyDecks.h"

#include "Calls.h"
#include "cards/DeckStruct.h"
#include "cards/XmlLoaders.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace standin {

namespace {

std::vector<ReadyDeck> readDecks() {
    std::vector<ReadyDeck> decks;
    QueltServerCore::OrvelXmlLoader loader;
    for (const QueltCampaignCore::DeckStruct& deck : QueltCampaignCore::ComputerDecks(loader)) {
        ReadyDeck ready{deck.Name, {}};
        for (const std::string& id : deck.Cards) {
            auto card = std::ranges::find(ready.Cards, id, &DeckCard::Id);
            if (card == ready.Cards.end()) card = ready.Cards.insert(card, {id, "regular", 0});
            ++card->Count;
        }
        decks.push_back(std::move(ready));
    }
    return decks;
}

} // namespace

const std::vector<ReadyDeck>& ReadyDecks() {
    static const std::vector<ReadyDeck> decks = readDecks();
    return decks;
}

std::string DeckText(const std::vector<DeckCard>& cards) {
    Json items = Json::array();
    for (const DeckCard& card : cards)
        items.push_back({{"Name", card.Id}, {"Variant", card.Variant}, {"Count", card.Count}});
    return Json{{"Items", items}}.dump();
}

} // namespace standin

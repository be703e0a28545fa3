#include "Decks.h"

#include "Accounts.h"
#include "foundation/Text.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace standin {

namespace {

std::vector<DeckCard> cardsOf(const std::string& text) {
    std::vector<DeckCard> cards;
    const Json deck = ParseJson(text);
    for (const Json& item : deck.at("Items"))
        cards.push_back({item.at("Name"), item.at("Variant"), item.at("Count")});
    return cards;
}

Json recordOf(const DeckSlot& deck) {
    return {{"slotnumber", deck.Number}, {"name", deck.Name},
            {"decktype", deck.Type},     {"cards", DeckText(deck.Cards)},
            {"editable", true},          {"deckid", "deck-" + std::to_string(deck.Number)}};
}

DeckSlot deckOfForm(const Request& request) {
    return {zub::ParseInt(request.FormValue("deckslotid")), request.FormValue("deckname"), CardsIn(request)};
}

// Champions of Good, and fire of the Wild: unlike each other, and easy to play.
constexpr int decksForPlayers[] = {4, 6};

// The computer's decks are called "AI: Burn" and the like.
std::string nameForPlayers(const ReadyDeck& deck) {
    return zub::ReplaceAll(deck.Name, "AI: ", "");
}

} // namespace

std::vector<DeckCard> CardsIn(const Request& form) {
    std::vector<DeckCard> cards;
    for (const auto& [name, value] : form.Form()) {
        if (name == "deckQty")
            cards.push_back({"", "", zub::ParseInt(value)});
        else if (name == "deckCards")
            cards.at(cards.size() - 1).Id = value;
        else if (name == "deckVariants")
            cards.at(cards.size() - 1).Variant = value;
    }
    if (cards.empty() != zub::EqualsIgnoreCase(form.FormValue("isempty"), "true"))
        throw Failed("The deck arrived without its cards. Please save it again.");
    for (const DeckCard& card : cards)
        if (card.Id.empty() || card.Variant.empty() || card.Count < 1)
            throw Failed("The deck arrived damaged. Please save it again.");
    return cards;
}

Decks::Decks(bool isForPlayers, Ledger& ledger) : isForPlayers_(isForPlayers) {
    ledger.Keep("Decks", slots_);
}

std::vector<DeckSlot>& Decks::Of(const std::string& player) {
    const auto [slots, isNew] = slots_.try_emplace(player);
    const auto give = [&decks = slots->second](const ReadyDeck& deck, const std::string& name) {
        decks.push_back({static_cast<int>(decks.size()), name, deck.Cards});
    };
    if (isNew && isForPlayers_)
        for (int each : decksForPlayers) give(ReadyDecks()[each], nameForPlayers(ReadyDecks()[each]));
    else if (isNew && player == "Bob")
        for (int each : {0, 1}) give(ReadyDecks()[each], ReadyDecks()[each].Name);
    return slots->second;
}

void Decks::Save(const Account& player, DeckSlot deck) {
    std::vector<DeckSlot>& slots = Of(player.Name);
    auto slot = std::ranges::find(slots, deck.Number, &DeckSlot::Number);
    if (slot == slots.end()) {
        if (slots.size() >= player.DeckSlots) throw Failed("All your deck slots are full.");
        slot = slots.insert(std::ranges::upper_bound(slots, deck.Number, {}, &DeckSlot::Number), DeckSlot());
    }
    *slot = std::move(deck);
}

void Decks::Register(Calls& calls) {
    calls.AddForPlayers("GET /Deck/ListDecks", [this](const Request&, const Account& caller) {
        Json records = Json::array();
        for (const DeckSlot& deck : Of(caller.Name)) records.push_back(recordOf(deck));
        return OkReply({{"decklist", records}, {"maxdeckslots", caller.DeckSlots}});
    });
    // The first is the older screens'.
    for (const char* call : {"POST /Deck/Save", "POST /Deck/Save2"})
        calls.AddForPlayers(call, [this](const Request& request, const Account& caller) {
            Save(caller, deckOfForm(request));
            return OkReply();
        });
    calls.AddForPlayers("POST /Deck/SaveSealed", [this](const Request& request, const Account& caller) {
        Save(caller, {zub::ParseInt(request.FormValue("deckslotid")), request.FormValue("deckname"),
                      cardsOf(request.FormValue("deckcards")), "Sealed"});
        return OkReply();
    });
}

} // namespace standin

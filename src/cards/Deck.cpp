/*
 * Reads decks from JSON, writes them back, and lays their cards out in the order in which they are
 * dealt. Two JSON forms lead to the same list of items: an object with an Items list, or a plain
 * map from card id to count. DeckOptions expands the items into single cards, shuffles them if
 * asked and then moves a wanted hand to the dealing end. The legacy options do the same kind of
 * ordering on finished game cards. Dealing takes from the back, which is why lists are reversed
 * here.
 */
#include "cards/Deck.h"

#include "cards/CardDatabaseV2.h"
#include "cards/DeckValidator.h"
#include "engine/GameCard.h"
#include "foundation/Errors.h"
#include "foundation/ListExtensions.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Text.h"
#include "foundation/ValueTypes.h"

#include <algorithm>
#include <fmt/core.h>
#include <nlohmann/json.hpp>

namespace QueltServerCore {

namespace {

using Json = nlohmann::ordered_json;
using zub::ObjectExtensions::FindMember;

// As many copies as a shuffle can take: a text from outside must not fill the memory.
constexpr long long maxCards = 32767;

// An absent member leaves the value as it was, so the defaults of DeckItem stand for what the JSON
// omits.
template <class T>
void readMember(const Json& object, std::string_view name, T& value) {
    if (const Json* member = FindMember(object, name)) zub::TypeOf<T>().FromJson(&value, *member);
}

// Negative counts are accepted in this form, and later CardCount and GetCards treat them as no
// cards. The map form below refuses them.
Deck readDeck(const Json& json) {
    const Json* items = FindMember(json, "Items");
    if (!items || !items->is_array()) throw zub::FormatError("A deck needs a list of Items");
    Deck deck;
    for (const Json& record : *items) {
        if (!record.is_object()) throw zub::FormatError("Each item of a deck must be an object");
        DeckItem item;
        readMember(record, "Name", item.Name);
        readMember(record, "Variant", item.Variant);
        readMember(record, "Count", item.Count);
        deck.Items.push_back(std::move(item));
    }
    return deck;
}

// The member names are the card ids: {"wolf_token": 3} gives one item with three regular copies.
Deck readCounts(const Json& json) {
    Deck deck;
    for (const auto& [id, count] : json.items()) {
        DeckItem item{id, DeckItem::VARIANT_REGULAR, 0};
        zub::TypeOf<int>().FromJson(&item.Count, count);
        if (item.Count < 0) throw zub::ArgumentError("count");
        deck.Items.push_back(std::move(item));
    }
    return deck;
}

// The first card with this id, which leaves the list.
template <class Card, class Id>
Card takeOut(std::vector<Card>& cards, const std::string& id, Id idOf) {
    // Only one card leaves for each call, and the rest keep their order. Asking twice for an id
    // that occurs once therefore throws the second time.
    const auto card = std::ranges::find(cards, id, idOf);
    if (card == cards.end())
        throw zub::InvalidOperationError(
            fmt::format("[DeckOptions] [GetCardById] Error! Cannot get card by id '{}'", id));
    Card taken = std::move(*card);
    cards.erase(card);
    return taken;
}

std::vector<GameCard> takeOut(std::vector<GameCard>& cards, const std::vector<std::string>& ids) {
    std::vector<GameCard> taken;
    for (const std::string& id : ids) taken.push_back(takeOut(cards, id, &GameCard::StringId));
    return taken;
}

} // namespace

std::string DeckItem::ToString() const {
    return fmt::format("{} - {}", Name, Count);
}

Deck Deck::FromSet(const std::vector<DbCard>& cards) {
    Deck deck;
    for (const DbCard& card : cards) deck.Items.push_back({card.stringId, DeckItem::VARIANT_REGULAR, 1});
    return deck;
}

// A repeated id gives a separate item each time, and the order is kept; the legacy hand depends on
// both.
Deck Deck::FromIds(const std::vector<std::string>& ids) {
    Deck deck;
    for (const std::string& id : ids) deck.Items.push_back({id, DeckItem::VARIANT_REGULAR, 1});
    return deck;
}

Deck Deck::FromJson(std::string_view json) {
    return readDeck(zub::ObjectExtensions::ParseJson(json));
}

// Blank text and a JSON null both mean an empty deck. If Items is missing or is no list, the
// object is read as the map form.
Deck DeckValidator::DeckFromString(std::string_view deckJsonString) {
    const Json json =
        zub::Trim(deckJsonString).empty() ? Json() : zub::ObjectExtensions::ParseJson(deckJsonString);
    if (json.is_null()) return {};
    if (!json.is_object()) throw zub::FormatError("A deck must be a JSON object");
    const Json* items = FindMember(json, "Items");
    return items && items->is_array() ? readDeck(json) : readCounts(json);
}

const zub::ValueType& ValueTypeOf(Deck*) {
    static const zub::ValueType type{
        "deck",
        [](void* deck, std::string_view text) {
            *static_cast<Deck*>(deck) = DeckValidator::DeckFromString(text);
        },
        [](const void* deck) { return static_cast<const Deck*>(deck)->ToJson(); },
        [](void* deck, const Json& json) {
            // A JSON string is taken as text that itself holds a deck; any other value is printed
            // back to text, so both pass through the same reader.
            const std::string text = json.is_string() ? json.get<std::string>() : json.dump();
            *static_cast<Deck*>(deck) = DeckValidator::DeckFromString(text);
        },
        [](const void* deck, Json& json) {
            json = zub::ObjectExtensions::ParseJson(static_cast<const Deck*>(deck)->ToJson());
        }};
    return type;
}

void Deck::AddItem(DeckItem item) {
    Items.push_back(std::move(item));
}

// Only the first item of that name goes, with its whole count; an unknown name changes nothing.
void Deck::RemoveItem(std::string_view name) {
    const auto item = std::ranges::find(Items, name, &DeckItem::Name);
    if (item != Items.end()) Items.erase(item);
}

// The sum is kept in a wider type because a few large counts would overflow an int before the
// limit is tested. A total of 32767 passes and 32768 throws.
int Deck::CardCount() const {
    long long total = 0;
    for (const DeckItem& item : Items) total += std::max(item.Count, 0);
    if (total > maxCards) throw zub::ArgumentError("Invalid max parameter");
    return static_cast<int>(total);
}

std::string Deck::ToJson() const {
    Json items = Json::array();
    for (const DeckItem& item : Items)
        items.push_back({{"Name", item.Name}, {"Variant", item.Variant}, {"Count", item.Count}});
    return zub::ObjectExtensions::PrintJson({{"Items", std::move(items)}});
}

DeckOptions::DeckOptions(std::string_view deckText) : deck_(DeckValidator::DeckFromString(deckText)) {}

DeckOptions::DeckOptions(Deck deck, std::vector<DeckItem> hand)
    : Hand(std::move(hand)), deck_(std::move(deck)) {}

bool DeckOptions::IsEmpty() const {
    return std::ranges::none_of(deck_.Items, [](const DeckItem& item) { return item.Count > 0; });
}

Deck DeckOptions::GetDeck(zub::ZubRandom* random) const {
    Deck deck;
    for (const DeckItem* card : GetCards(random)) deck.Items.push_back({card->Name, card->Variant, 1});
    return deck;
}

// The result points into the deck held by these options, so it is valid only while they live and
// their items stay unchanged.
std::vector<const DeckItem*> DeckOptions::GetCards(zub::ZubRandom* random) const {
    std::vector<const DeckItem*> cards;
    // CardCount throws for an oversized deck here, before any copies are laid out.
    cards.reserve(static_cast<std::size_t>(deck_.CardCount()));
    for (const DeckItem& item : deck_.Items)
        for (int i = 0; i < item.Count; ++i) cards.push_back(&item);
    // The shuffle comes before the hand is picked, so it can't move the wanted cards away from the
    // dealing end.
    if (random && Shuffle) zub::ShuffleList(cards, *random);
    if (Hand.empty()) return cards;

    // The hand comes first, then the rest; dealing takes cards from the end, so all of it is turned round.
    std::vector<const DeckItem*> result;
    // Each hand item takes one card by name, whatever its Count says. With cards A, B, C, D and
    // hand C the order becomes C, A, B, D, then D, B, A, C after the reversal, so C is dealt
    // first.
    for (const DeckItem& wanted : Hand) result.push_back(takeOut(cards, wanted.Name, &DeckItem::Name));
    std::ranges::copy(cards, std::back_inserter(result));
    std::ranges::reverse(result);
    return result;
}

Deck DeckOptionsLegacy::GetDeck() const {
    return Deck::FromIds(DeckStack);
}

std::vector<DeckItem> DeckOptionsLegacy::GetHand() const {
    return Deck::FromIds(StartHand).Items;
}

// Returns only the cards named in DeckStack, turned round so that the first one named is dealt
// first. With Shuffle set the cards come back in the order given.
std::vector<GameCard> DeckOptionsLegacy::StackDeck(std::vector<GameCard> cards) const {
    if (DeckStack.empty() || Shuffle) return cards;
    std::vector<GameCard> stack = takeOut(cards, DeckStack);
    std::ranges::reverse(stack);
    return stack;
}

// Unlike StackDeck, this keeps the cards that aren't named: A, B, C with hand C becomes B, A, C.
std::vector<GameCard> DeckOptionsLegacy::PrepareHand(std::vector<GameCard> cards) const {
    if (StartHand.empty()) return cards;
    std::vector<GameCard> prepared = takeOut(cards, StartHand);
    std::ranges::move(cards, std::back_inserter(prepared));
    std::ranges::reverse(prepared);
    return prepared;
}

} // namespace QueltServerCore

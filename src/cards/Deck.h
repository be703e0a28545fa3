#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace zub {
class ZubRandom;
struct ValueType;
} // namespace zub

namespace QueltServerCore {

class GameCard;
struct DbCard;

// One line of a deck: so many copies of a card in one variant.
struct DeckItem {
    static constexpr const char* VARIANT_REGULAR = "regular";
    static constexpr const char* VARIANT_FOIL = "foil";
    static constexpr const char* VARIANT_ART = "art";

    std::string Name; // the card's string id
    std::string Variant = VARIANT_REGULAR;
    int Count = 0;

    std::string ToString() const;
};

class Deck {
public:
    Deck() = default;
    explicit Deck(std::vector<DeckItem> items) : Items(std::move(items)) {}
    static Deck FromSet(const std::vector<DbCard>& cards);
    // A regular copy for each id.
    static Deck FromIds(const std::vector<std::string>& ids);
    static Deck FromJson(std::string_view json);

    std::vector<DeckItem> Items;

    void AddItem(DeckItem item);
    void RemoveItem(std::string_view name);
    // All copies together. Throws when there are more than a game can shuffle.
    int CardCount() const;
    std::string ToJson() const;
};
// Decks as members of records; null is an empty one.
const zub::ValueType& ValueTypeOf(Deck*);

// Where a player's deck in one game comes from.
class DeckOptions {
public:
    DeckOptions() = default;
    explicit DeckOptions(std::string_view deckText);
    explicit DeckOptions(Deck deck, std::vector<DeckItem> hand = {});

    std::vector<DeckItem> Hand; // cards that must form the opening hand
    bool Shuffle = true;

    const Deck& Source() const { return deck_; }
    bool IsEmpty() const;
    // Single copies, from the bottom of the game deck to its top. Without a generator nothing is shuffled.
    Deck GetDeck(zub::ZubRandom* random) const;
    // The same as the items of the source that they are copies of.
    std::vector<const DeckItem*> GetCards(zub::ZubRandom* random) const;

private:
    Deck deck_;
};

// The deck of a scripted encounter, as lists of card ids.
struct DeckOptionsLegacy {
    bool Shuffle = true;
    std::vector<std::string> DeckStack, StartHand;

    Deck GetDeck() const;
    std::vector<DeckItem> GetHand() const;
    // Only the cards of the stack, the first one at the end, from where cards are dealt. Without a stack, or
    // when the deck is shuffled, all cards as they are.
    std::vector<GameCard> StackDeck(std::vector<GameCard> cards) const;
    // All cards, those of the hand at the end in the same way.
    std::vector<GameCard> PrepareHand(std::vector<GameCard> cards) const;
};

} // namespace QueltServerCore

/*
 * Turns deck options into engine cards, or draws a random deck when there are none. Both public
 * LoadDeck overloads end in loadCards or loadRandomCards; the static one first builds a throwaway
 * game state and turns the cards into views. The repository's generator and the state's are kept
 * equal only until the first card is loaded, and isStatesGenerator_ records whether that moment
 * has passed.
 */
#include "cards/DeckRepository.h"

#include "cards/CardDatabaseV2.h"
#include "cards/CardRepository.h"
#include "cards/Deck.h"
#include "engine/CardData.h"
#include "engine/GameState.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

constexpr std::string_view randomSets[] = {"coreset", "bramble", "cinder", "thistle"};

} // namespace

DeckRepository::DeckRepository(const ICardDatabaseV2& cardDb, const GameState& state)
    : cardDb_(cardDb), random_(state.Random) {}

CardList DeckRepository::LoadDeck(int playerId, GameState& state, const DeckOptions* options) {
    // A hand that the deck does not hold is an error, which GetDeck tells.
    const bool hasDeck = options && !(options->IsEmpty() && options->Hand.empty());
    if (!hasDeck) return loadRandomCards(playerId, state);
    const std::vector<const DeckItem*> deck = options->GetCards(&state.Random);
    // GetCards may have advanced the state's generator by shuffling. Taking the copy again keeps
    // later random decks from repeating those numbers.
    if (isStatesGenerator_) random_ = state.Random;
    return loadCards(deck, playerId, state);
}

std::vector<CardData> DeckRepository::LoadDeck(int playerId, const DeckOptions* options,
                                               std::shared_ptr<IXmlLoader> loader) {
    const auto cardDb = std::make_shared<CardDatabaseV2>(*loader);
    GameState state(zub::ZubRandom(), GameConfig(loader), std::make_shared<CardRepository>(loader, cardDb),
                    [](const std::string&) { return false; });
    DeckRepository decks(*cardDb, state);
    // Without a generator the cards keep the order of the deck.
    const std::vector<const DeckItem*> deck =
        options ? options->GetCards(nullptr) : std::vector<const DeckItem*>{};
    const CardList cards =
        deck.empty() ? decks.loadRandomCards(playerId, state) : decks.loadCards(deck, playerId, state);
    std::vector<CardData> views;
    for (const GameCard& card : cards) views.push_back(card.CardData(state));
    return views;
}

CardList DeckRepository::loadCards(const std::vector<const DeckItem*>& deck, int playerId, GameState& state) {
    // Each item is looked up once for all its copies.
    std::vector<std::pair<const DeckItem*, GameCard>> known;
    CardList cards;
    cards.reserve(deck.size());
    for (const DeckItem* item : deck) {
        auto card = std::ranges::find(known, item, [](const auto& pair) { return pair.first; });
        // Items are told apart by address, so two lines with the same card id are made separately.
        // insert returns the new element, which keeps the iterator valid after the vector has
        // grown.
        if (card == known.end()) card = known.insert(card, {item, state.CardRepository().MakeCard(*item)});
        cards.push_back(CardRepository::Enter(card->second, playerId, CardLocation::Deck, state));
        isStatesGenerator_ = false;
    }
    return cards;
}

CardList DeckRepository::loadRandomCards(int playerId, GameState& state) {
    CardList cards;
    const std::vector<std::string>& names = CardsList();
    // A token uses up a draw but not a place in the deck, so the loop counts accepted cards, not
    // draws. The same name may be drawn repeatedly.
    while (std::ssize(cards) < RandomDeckSize) {
        const std::string& name =
            names[static_cast<std::size_t>(random_.Range(static_cast<int>(names.size())))];
        // The draw above has moved random_ on, so the state gets it back before its first card is
        // loaded. Later draws stay in random_, even if that first card was a token and is left
        // out.
        if (isStatesGenerator_) state.Random = random_;
        isStatesGenerator_ = false;
        const GameCard card = state.CardRepository().LoadCard(name, playerId, CardLocation::Deck, state);
        if (!card.Is(state, PropertyId::Token)) cards.push_back(card);
    }
    return cards;
}

const std::vector<std::string>& DeckRepository::CardsList() {
    // An empty list stands for one not built yet; once filled, it is reused for later decks.
    if (cards_.empty())
        for (const DbCard& card : cardDb_.Cards())
            if (std::ranges::find(randomSets, card.expansion) != std::end(randomSets))
                cards_.push_back(card.stringId);
    return cards_;
}

} // namespace QueltServerCore

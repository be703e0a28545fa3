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
    : random_(state.Random) {
    for (const DbCard& card : cardDb.Cards())
        if (std::ranges::find(randomSets, card.expansion) != std::end(randomSets))
            cards_.push_back(card.stringId);
}

CardList DeckRepository::LoadDeck(int playerId, GameState& state, const DeckOptions* options) {
    // A hand that the deck does not hold is an error, which GetDeck tells.
    const bool hasDeck = options && !(options->IsEmpty() && options->Hand.empty());
    if (!hasDeck) return loadRandomCards(playerId, state);
    const Deck deck = options->GetDeck(&state.Random);
    if (isStatesGenerator_) random_ = state.Random;
    return loadCards(deck, playerId, state);
}

std::vector<CardData> DeckRepository::LoadDeck(int playerId, const DeckOptions* options,
                                               std::shared_ptr<IXmlLoader> loader) {
    const auto cardDb = std::make_shared<CardDatabaseV2>(*loader);
    GameState state(zub::ZubRandom(), GameConfig(loader), std::make_shared<CardRepository>(loader, cardDb),
                    [](const std::string&) { return false; });
    DeckRepository decks(*cardDb, state);
    const Deck deck = options ? options->GetDeck(nullptr) : Deck();
    const CardList cards =
        deck.Items.empty() ? decks.loadRandomCards(playerId, state) : decks.loadCards(deck, playerId, state);
    std::vector<CardData> views;
    for (const GameCard& card : cards) views.push_back(card.CardData(state));
    return views;
}

CardList DeckRepository::loadCards(const Deck& deck, int playerId, GameState& state) {
    CardList cards;
    for (const DeckItem& item : deck.Items) {
        cards.push_back(state.CardRepository().LoadCard(item, playerId, CardLocation::Deck, state));
        isStatesGenerator_ = false;
    }
    return cards;
}

CardList DeckRepository::loadRandomCards(int playerId, GameState& state) {
    CardList cards;
    while (std::ssize(cards) < RandomDeckSize) {
        const std::string& name = nextCard();
        if (isStatesGenerator_) state.Random = random_;
        isStatesGenerator_ = false;
        const GameCard card = state.CardRepository().LoadCard(name, playerId, CardLocation::Deck, state);
        if (!card.Is(state, PropertyId::Token)) cards.push_back(card);
    }
    return cards;
}

const std::string& DeckRepository::nextCard() {
    return cards_[static_cast<std::size_t>(random_.Range(static_cast<int>(cards_.size())))];
}

} // namespace QueltServerCore

#pragma once

#include "engine/GameCard.h"
#include "foundation/ZubRandom.h"

#include <memory>
#include <string>
#include <vector>

namespace QueltServerCore {

class Deck;
class DeckOptions;
class GameState;
class ICardDatabaseV2;
class IXmlLoader;
struct CardData;
struct DeckItem;

// Turns the players' decks into engine cards when a game starts. A player without a deck gets 30 random
// cards.
class DeckRepository {
public:
    static constexpr int RandomDeckSize = 30;

    // Draws random cards with the state's generator. Use it for that state and what becomes of it.
    DeckRepository(const ICardDatabaseV2& cardDb, const GameState& state);

    // The player's cards from the bottom of the deck to its top, not yet in any zone. `options` may be null.
    CardList LoadDeck(int playerId, GameState& state, const DeckOptions* options);
    // The same cards without a game and without a shuffle, for looking at.
    static std::vector<CardData> LoadDeck(int playerId, const DeckOptions* options,
                                          std::shared_ptr<IXmlLoader> loader);
    // What random decks are made of.
    const std::vector<std::string>& CardsList();

private:
    CardList loadCards(const std::vector<const DeckItem*>& deck, int playerId, GameState& state);
    CardList loadRandomCards(int playerId, GameState& state);

    const ICardDatabaseV2& cardDb_;
    std::vector<std::string> cards_; // listed when the first random deck is wanted
    // The generator of the state at the start. Cards that enter a state carry its generator on to a new one,
    // so what is drawn here reaches the game only until the first card is loaded: the server counts on it.
    zub::ZubRandom random_;
    bool isStatesGenerator_ = true;
};

} // namespace QueltServerCore

/*
 * Sets up whole games from the real card data for runs that are played at random. The cards are
 * loaded on first use and shared by the later games, while each game gets its own players, state
 * and seed.
 */
#pragma once

#include "ai/RandomAi.h"
#include "cards/CardDatabaseV2.h"
#include "cards/CardRepository.h"
#include "cards/XmlLoaders.h"
#include "engine/GameContext.h"
#include "engine/GameMove.h"

namespace QueltServerCore {

// The game's own cards, read once.
struct Cards {
    // Members are initialised in this order, and the later ones use the earlier: the database
    // reads through the loader, and the repository takes both.
    std::shared_ptr<IXmlLoader> Loader = std::make_shared<OrvelXmlLoader>();
    std::shared_ptr<CardDatabaseV2> Database = std::make_shared<CardDatabaseV2>(*Loader);
    std::shared_ptr<CardRepository> Repository = std::make_shared<CardRepository>(Loader, Database);
};

inline Cards& RealCards() {
    // Built at the first call and kept until the program ends.
    static Cards cards;
    return cards;
}

// A game with two decks of 30 random cards, ready for the first answer to the mulligans.
inline GameContext NewRandomGame(int seed, GameType type) {
    std::vector<GamePlayer> players;
    for (int id : {0, 1}) {
        GamePlayer::Identity identity;
        identity.PlayerId = id;
        identity.Name = id == 0 ? "Ann" : "Bob";
        players.emplace_back(identity, 30);
    }
    GameState state(zub::ZubRandom(seed), GameConfig::GetConfig(type, RealCards().Loader),
                    RealCards().Repository, [](const std::string&) { return false; });
    GameContext context(std::move(state), players);
    context.StartGame2(*RealCards().Database, nullptr);
    return context;
}

using RandomPlayer = RandomAi;

} // namespace QueltServerCore

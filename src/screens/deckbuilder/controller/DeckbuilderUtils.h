#pragma once

#include "cards/CardDatabaseV2.h"
#include "screens/deckbuilder/controller/DeckBuilderCard.h"

#include <vector>

namespace quelt {

// Knows the cards of which pools and decks only tell the ids.
class DeckbuilderUtils {
public:
    // Reads the card records.
    explicit DeckbuilderUtils(QueltServerCore::IXmlLoader& loader) : CardDB(loader) {}

    // Takes cards without a record out of a pool, such as those of another version. Says whether there were
    // any.
    bool DropUnknownCards(std::vector<QueltServerCore::DeckItem>& pool) const;
    // One row for each card and variant of the pool, with its copies divided between pool and deck. Cards of
    // the deck that the pool doesn't hold are left out. Throws for a card without a record.
    std::vector<DeckBuilderCard> CreateDeckBuilderCards(const std::vector<QueltServerCore::DeckItem>& pool,
                                                        const QueltServerCore::Deck& deck) const;

private:
    QueltServerCore::CardDatabaseV2 CardDB;
};

} // namespace quelt

#pragma once

#include "cards/ItemRepository.h"

#include <functional>
#include <string>

namespace quelt {

class HttpStatusException;
struct DeckBuilderProduct;
struct JsonListDecks_Root;

// What the deck lists ask of the game server. Saving and resetting go on when the list has long been left, so
// whoever may ask for that shares the ownership.
class IListDecksNet {
public:
    using Foils = QueltServerCore::ItemRepository::Items;

    virtual ~IListDecksNet() = default;
    virtual void FetchAllDecks(std::function<void(const JsonListDecks_Root&)> onSuccess,
                               std::function<void(const HttpStatusException&)> onError) = 0;
    // Empties the slot.
    virtual void ResetDeck(int slotNumber, std::function<void()> onSuccess) = 0;
    // The foils that the player owns. A failure is nobody's concern.
    virtual void SyncFoils(std::function<void(const Foils&)> onSuccess) = 0;
    // From the deck builder. A success leads back to the deck lists.
    virtual void SaveOnlineDeck(const DeckBuilderProduct& product, int slotNr) = 0;
};

} // namespace quelt

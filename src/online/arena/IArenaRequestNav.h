#pragma once

#include "cards/Deck.h"
#include "cards/ValidationResults.h"

#include <functional>
#include <string>
#include <vector>

namespace quelt {

// Where the arena leads to. The arena is gone by the time a deck is chosen or saved, so the actions for that
// own all that they need. Opening a deck throws when its rules cannot even be started.
class IArenaRequestNav {
public:
    using Deck = QueltServerCore::Deck;
    using Pool = std::vector<QueltServerCore::DeckItem>;
    using Validator = std::function<QueltServerCore::ValidationResults(const Deck&)>;
    using OnDeck = std::function<void(const Deck&)>;

    virtual ~IArenaRequestNav() = default;
    virtual void ShowReward(const std::string& actionPath) = 0;
    virtual void JoinDraft(int draftId) = 0;
    virtual void JoinGame(int gameId) = 0;
    virtual void GetInQueue(const std::string& joinPath, const std::string& leavePath) = 0;
    virtual void SelectDeck(std::function<void(int slotNumber)> onChosen) = 0;
    virtual void OpenDeckbuilder(const Deck& deck, const std::string& rules, OnDeck onSaved,
                                 bool isReadOnly) = 0;
    virtual void OpenReadOnlyDeckbuilder(Pool pool, const Deck& deck, Validator validator) = 0;
    virtual void OpenSealerDeckbuilder(const Deck& deck, const Deck& pool, const std::string& rules,
                                       OnDeck onSaved, bool isReadOnly) = 0;
    // Out of the arena.
    virtual void Leave() = 0;
};

} // namespace quelt

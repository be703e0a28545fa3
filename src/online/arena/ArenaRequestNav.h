/*
 * Declares the ways out of the arena screen as an implementation of IArenaRequestNav that has no
 * fields, so no call depends on one before it.
 */
#pragma once

#include "online/arena/IArenaRequestNav.h"

namespace quelt {

class ArenaRequestNav : public IArenaRequestNav {
public:
    void ShowReward(const std::string& actionPath) override;
    void JoinDraft(int draftId) override;
    void JoinGame(int gameId) override;
    void GetInQueue(const std::string& joinPath, const std::string& leavePath) override;
    // onChosen may run long after this call has returned, so what it captures must live on until
    // then.
    void SelectDeck(std::function<void(int slotNumber)> onChosen) override;
    void OpenDeckbuilder(const Deck& deck, const std::string& rules, OnDeck onSaved,
                         bool isReadOnly) override;
    void OpenReadOnlyDeckbuilder(Pool pool, const Deck& deck, Validator validator) override;
    void OpenSealerDeckbuilder(const Deck& deck, const Deck& pool, const std::string& rules, OnDeck onSaved,
                               bool isReadOnly) override;
    void Leave() override;
};

} // namespace quelt

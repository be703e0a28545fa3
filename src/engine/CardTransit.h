#pragma once

#include "engine/CardData.h"
#include "engine/GameCard.h"
#include "engine/ViewAction.h"

#include <memory>
#include <utility>
#include <vector>

namespace QueltServerCore {

class GameContext;

// A move of cards from one zone to another by the rules: what they lose when they leave, what happens when
// they arrive, and what the board must show of it. This one is for zones that cards leave unchanged. An
// object serves one move.
class CardTransit {
public:
    CardTransit(CardLocation destination, MoveCardReason reason, bool bottom, bool ignoreInPlayTriggers)
        : Reason(reason), Destination(destination), Bottom(bottom),
          IgnoreInPlayTriggers(ignoreInPlayTriggers) {}
    virtual ~CardTransit() = default;

    // The cards must be in the game, except those that are added. All leave as the first one does.
    static void Move(GameContext& context, const CardList& cards, CardLocation destination,
                     MoveCardReason reason, bool bottom, bool ignoreInPlayTriggers);

protected:
    const MoveCardReason Reason;
    const CardLocation Destination;
    const bool Bottom, IgnoreInPlayTriggers;
    std::vector<std::pair<MoveCardReason, CardData>> MovedCardsData; // in the order of the moves

    // What a card loses when it leaves its zone; `newCard` is the card as it will arrive.
    virtual void Leave(GameContext&, const GameCard& originalCard, GameCard& newCard);

private:
    void Execute(GameContext& context, const CardList& cards);
    void ProcessCard(GameContext& context, const GameCard& originalCard);
    void GenerateActions(GameContext& context, const MoveCardsAction::ZoneCards& source,
                         const MoveCardsAction::ZoneCards& target) const;
    void collect(const GameContext& context, MoveCardReason reason, const GameCard& card);
};

class DiscardTransit : public CardTransit {
    using CardTransit::CardTransit;
    void Leave(GameContext& context, const GameCard& originalCard, GameCard& newCard) override;
};

class SpellCastTransit : public CardTransit {
    using CardTransit::CardTransit;
    void Leave(GameContext& context, const GameCard& originalCard, GameCard& newCard) override;
};

class InPlayTransit : public CardTransit {
    using CardTransit::CardTransit;
    void Leave(GameContext& context, const GameCard& originalCard, GameCard& newCard) override;
};

} // namespace QueltServerCore

#pragma once

#include "board/StartBattleboardDetails.h"
#include "campaign/tutorial/view/BbCardMap.h"
#include "campaign/tutorial/view/BbUiAllScreen.h"

namespace quelt {

// Is to show a game with rules on a board that knows none. How a state becomes a board is still open, so it
// cannot be started yet.
class BbController {
public:
    using CardData = QueltServerCore::CardData;

    // Always throws a NotImplementedError.
    void Start(IBbView& view, StartBattleboardDetails details);
    void ExecuteMove(const QueltServerCore::GameMove& move);
    // The card can be dragged into an attack.
    void SetMainPhase(int cardId);
    void OnCardSelected(int cardId);
    void OnCardUnselected(int cardId);

private:
    void FromState(const QueltServerCore::GameState& state);
    void UpdateCard(const CardData& card);
    CardData CardOf(int cardId) const;
    void ShowInputs(int cardId, CardInputs inputs);

    IBbView* view_ = nullptr;
    std::optional<StartBattleboardDetails> startDetails_;
    std::optional<QueltServerCore::GameState> state_;
    BbUiAllScreen screen_;
    BbCardMap cardMap_;
};

} // namespace quelt

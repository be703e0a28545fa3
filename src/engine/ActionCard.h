#pragma once

#include "engine/CardData.h"
#include "engine/effects/EffectInfo.h"
#include "engine/effects/EffectInput.h"
#include "engine/Enums.h"

#include <memory>
#include <string>
#include <vector>

namespace QueltServerCore {

class GameMove;
struct CardEvalResult;

// One power as the board and the computer players see it.
struct PowerData {
    int Id = 0;
    std::string Description, StringId;
    std::vector<PowerCostEnum> Costs;
    std::vector<EffectInfoPtr> Effects; // the prompts of using it; champions only
};

// What one card of the acting player may do now. Made anew for every state.
struct ActionCard {
    ActionCard();
    ActionCard(const ActionCard&);
    ActionCard(ActionCard&&) noexcept;
    ActionCard& operator=(const ActionCard&);
    ActionCard& operator=(ActionCard&&) noexcept;
    ~ActionCard();

    int Id = 0;
    CardData Card;
    bool CanPlay = false, CanAttack = false, CanBlock = false, CanUsePowers = false;
    std::vector<CardEvalResult> Evals; // added by computer players
    int MinDamage = 0;
    bool AssignDamageTarget = false;
    std::vector<PowerData> Powers;
    std::vector<EffectInfoPtr> Effects;         // the prompts of playing the card
    QueltServerCore::EffectInputs EffectInputs; // answers that the player prepares for the play

    bool HasActions() const { return CanPlay || CanAttack || CanBlock || CanUsePowers || AssignDamageTarget; }
    // The evaluation with the smallest weight; null when there is none.
    const CardEvalResult* HighestEval() const;
    bool MoveValid(const GameMove& move) const;
    std::string ToString() const;
};

} // namespace QueltServerCore

#pragma once

#include "engine/Damage.h"
#include "engine/effects/EffectInfo.h"
#include "engine/Enums.h"

#include <string>
#include <utility>
#include <vector>

namespace QueltServerCore {

struct CardData;
struct MoveCardsAction;
struct PhaseInfo;
struct PlayerData;

// One player's view of the board: what a running game tells it.
class IView {
public:
    virtual ~IView() = default;
    virtual void InitUi(const PlayerData& player, const PlayerData& opponent) = 0;
    virtual void SetPlayer(const PlayerData& player) = 0;
    virtual void SetCards(const std::vector<CardData>& cards) = 0;
    // The phase in which this view's player may now act.
    virtual void SetPhase(const PhaseInfo& phase) = 0;
    // The prompts that this view's player must answer.
    virtual void ResolveEffects(const std::vector<EffectInfoPtr>& prompts, EffectQueueEnum queue) = 0;
    virtual void MoveCards(const MoveCardsAction& action) = 0;
    virtual void PhaseChanged(const PhaseInfo& phase) = 0;
    virtual void Pass(int playerId) = 0;
    virtual void EndGame(int winnerId, EndGameReason reason) = 0;
    virtual void DealDamage(const std::vector<std::pair<EffectTarget, int>>& damage,
                            const std::string& uiEffectId) = 0;
    virtual void SetStatusText(const std::string& message, bool isOwner) = 0;
    virtual void TargetsSelected(const std::vector<EffectTarget>& targets) = 0;
    virtual void ChoiceSelected(int cardId, int choiceIdx) = 0;
    virtual void DamageAssigned(const std::vector<DamageAssignment>& assignments) = 0;
};

} // namespace QueltServerCore

#pragma once

#include "engine/CardData.h"
#include "engine/IView.h"
#include "engine/ViewAction.h"
#include "foundation/Signal.h"

#include <memory>
#include <vector>

namespace QueltServerCore {

class GamePlayer;
class IGameController;

// A view that raises an event for every call; the board subscribes to them.
class ViewBase : public IView {
public:
    explicit ViewBase(IGameController* controller = nullptr) : GameController(controller) {}

    IGameController* GameController; // of the board; not owned
    PlayerData Me, Opponent;

    zub::Signal<const PlayerData&, const PlayerData&> InitUiAction;
    zub::Signal<const PlayerData&> SetPlayerAction;
    zub::Signal<const std::vector<CardData>&> SetCardsAction;
    zub::Signal<const PhaseInfo&> SetPhaseAction;
    zub::Signal<const std::vector<EffectInfoPtr>&, EffectQueueEnum> ResolveTriggersAction;
    zub::Signal<const QueltServerCore::MoveCardsAction&> MoveCardsAction;
    zub::Signal<const PhaseInfo&> PhaseChangedAction;
    zub::Signal<int, EndGameReason> EndGameAction;
    zub::Signal<const std::vector<std::pair<EffectTarget, int>>&, const std::string&> DealDamageAction;
    zub::Signal<const std::vector<EffectTarget>&> TargetsSelectedAction;
    zub::Signal<int, int> ChoiceSelectedAction;
    zub::Signal<const std::vector<DamageAssignment>&> DamageAssignedAction;
    zub::Signal<const std::string&, bool> StatusTextAction;
    zub::Signal<int> PassAction;

    void InitUi(const PlayerData& player, const PlayerData& opponent) override {
        Me = player;
        Opponent = opponent;
        InitUiAction(player, opponent);
    }
    void SetPlayer(const PlayerData& player) override { SetPlayerAction(player); }
    void SetCards(const std::vector<CardData>& cards) override { SetCardsAction(cards); }
    void SetPhase(const PhaseInfo& phase) override { SetPhaseAction(phase); }
    void ResolveEffects(const std::vector<EffectInfoPtr>& prompts, EffectQueueEnum queue) override {
        ResolveTriggersAction(prompts, queue);
    }
    void MoveCards(const QueltServerCore::MoveCardsAction& action) override { MoveCardsAction(action); }
    void PhaseChanged(const PhaseInfo& phase) override { PhaseChangedAction(phase); }
    void Pass(int playerId) override { PassAction(playerId); }
    void EndGame(int winnerId, EndGameReason reason) override { EndGameAction(winnerId, reason); }
    void DealDamage(const std::vector<std::pair<EffectTarget, int>>& damage,
                    const std::string& uiEffectId) override {
        DealDamageAction(damage, uiEffectId);
    }
    void SetStatusText(const std::string& message, bool isOwner) override {
        StatusTextAction(message, isOwner);
    }
    void TargetsSelected(const std::vector<EffectTarget>& targets) override {
        TargetsSelectedAction(targets);
    }
    void ChoiceSelected(int cardId, int choiceIdx) override { ChoiceSelectedAction(cardId, choiceIdx); }
    void DamageAssigned(const std::vector<DamageAssignment>& assignments) override {
        DamageAssignedAction(assignments);
    }
};

// A view that ignores everything, for a player nobody watches.
class NullView : public IView {
public:
    void InitUi(const PlayerData&, const PlayerData&) override {}
    void SetPlayer(const PlayerData&) override {}
    void SetCards(const std::vector<CardData>&) override {}
    void SetPhase(const PhaseInfo&) override {}
    void ResolveEffects(const std::vector<EffectInfoPtr>&, EffectQueueEnum) override {}
    void MoveCards(const MoveCardsAction&) override {}
    void PhaseChanged(const PhaseInfo&) override {}
    void Pass(int) override {}
    void EndGame(int, EndGameReason) override {}
    void DealDamage(const std::vector<std::pair<EffectTarget, int>>&, const std::string&) override {}
    void SetStatusText(const std::string&, bool) override {}
    void TargetsSelected(const std::vector<EffectTarget>&) override {}
    void ChoiceSelected(int, int) override {}
    void DamageAssigned(const std::vector<DamageAssignment>&) override {}
};

// The views of a game by player. As a view itself it passes every call on to all of them in the order in
// which they were registered, except InitUi, which reaches only its player's.
class ViewManager : public IView {
public:
    // Throws "View already registered" for a player who has one.
    void RegisterView(const GamePlayer& player, std::shared_ptr<IView> view);
    // A view that ignores everything when the player has none.
    std::shared_ptr<IView> GetView(int playerId) const;
    // Hands a view action to the views. Kinds that only the battle log tells are ignored.
    void Execute(const ViewAction& action);

    void InitUi(const PlayerData& player, const PlayerData& opponent) override;
    void SetPlayer(const PlayerData& player) override;
    void SetCards(const std::vector<CardData>& cards) override;
    void SetPhase(const PhaseInfo& phase) override;
    void ResolveEffects(const std::vector<EffectInfoPtr>& prompts, EffectQueueEnum queue) override;
    void MoveCards(const MoveCardsAction& action) override;
    void PhaseChanged(const PhaseInfo& phase) override;
    void Pass(int playerId) override;
    void EndGame(int winnerId, EndGameReason reason) override;
    void DealDamage(const std::vector<std::pair<EffectTarget, int>>& damage,
                    const std::string& uiEffectId) override;
    void SetStatusText(const std::string& message, bool isOwner) override;
    void TargetsSelected(const std::vector<EffectTarget>& targets) override;
    void ChoiceSelected(int cardId, int choiceIdx) override;
    void DamageAssigned(const std::vector<DamageAssignment>& assignments) override;

private:
    std::vector<std::pair<int, std::shared_ptr<IView>>> views_;
};

} // namespace QueltServerCore

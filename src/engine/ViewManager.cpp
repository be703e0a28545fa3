/*
 * Passes what happens in a game on to the views registered for its players. Execute finds out the
 * kind of an action and calls the matching method, which forwards the data to each view in order
 * of registration; InitUi alone addresses a single view. SetPhase, ResolveEffects and EndGame are
 * not reached through Execute and have to be called directly. All methods share the list views_,
 * which must not change while one of them loops over it.
 */
#include "engine/ViewManager.h"

#include "engine/GamePlayer.h"
#include "foundation/Errors.h"

#include <algorithm>

namespace QueltServerCore {

// A player can have one view. A second registration throws before the list is touched, so the
// first view stays. The view must not be null, because the other methods call it unchecked.
void ViewManager::RegisterView(const GamePlayer& player, std::shared_ptr<IView> view) {
    const auto sameId = [&](const auto& entry) { return entry.first == player.PlayerId(); };
    if (std::ranges::any_of(views_, sameId)) throw zub::InvalidOperationError("View already registered");
    views_.emplace_back(player.PlayerId(), std::move(view));
}

// An id without a view gets a new NullView, so callers can use the result without checking for
// null.
std::shared_ptr<IView> ViewManager::GetView(int playerId) const {
    const auto found = std::ranges::find(views_, playerId, [](const auto& entry) { return entry.first; });
    return found == views_.end() ? std::make_shared<NullView>() : found->second;
}

// The order of the tests does not matter as long as no kind derives from another; a derived kind
// would have to be tested before its base. Kinds without a branch, such as GainGoldAction or
// LogViewAction, do nothing here.
void ViewManager::Execute(const ViewAction& action) {
    if (auto* status = dynamic_cast<const StatusTextAction*>(&action))
        SetStatusText(status->Message, status->IsOwner);
    else if (auto* init = dynamic_cast<const InitUiAction*>(&action))
        InitUi(init->Player, init->Opponent);
    else if (auto* player = dynamic_cast<const SetPlayerAction*>(&action))
        SetPlayer(player->Player);
    else if (auto* cards = dynamic_cast<const SetCardsAction*>(&action))
        SetCards(cards->Cards);
    else if (auto* damage = dynamic_cast<const DealDamageAction*>(&action))
        DealDamage(damage->DamageData, damage->UiEffectId);
    else if (auto* move = dynamic_cast<const MoveCardsAction*>(&action))
        MoveCards(*move);
    else if (auto* phase = dynamic_cast<const PhaseChangeAction*>(&action))
        PhaseChanged(*phase->PhaseInfo);
    else if (auto* pass = dynamic_cast<const PassAction*>(&action))
        Pass(pass->PlayerId);
    else if (auto* targets = dynamic_cast<const TargetsSelectedAction*>(&action))
        TargetsSelected(targets->Targets);
    else if (auto* choice = dynamic_cast<const ChoiceSelectedAction*>(&action))
        ChoiceSelected(choice->CardId, choice->ChoiceIdx);
    else if (auto* assigned = dynamic_cast<const DamageAssignedAction*>(&action))
        DamageAssigned(assigned->Assignments);
}

// Reaches only the view of the first argument's player. To set up both boards, it takes a second
// call with the roles swapped.
void ViewManager::InitUi(const PlayerData& player, const PlayerData& opponent) {
    GetView(player.Id)->InitUi(player, opponent);
}

void ViewManager::SetPlayer(const PlayerData& player) {
    for (auto& [id, view] : views_) view->SetPlayer(player);
}

void ViewManager::SetCards(const std::vector<CardData>& cards) {
    for (auto& [id, view] : views_) view->SetCards(cards);
}

void ViewManager::SetPhase(const PhaseInfo& phase) {
    for (auto& [id, view] : views_) view->SetPhase(phase);
}

void ViewManager::ResolveEffects(const std::vector<EffectInfoPtr>& prompts, EffectQueueEnum queue) {
    for (auto& [id, view] : views_) view->ResolveEffects(prompts, queue);
}

void ViewManager::MoveCards(const MoveCardsAction& action) {
    for (auto& [id, view] : views_) view->MoveCards(action);
}

void ViewManager::PhaseChanged(const PhaseInfo& phase) {
    for (auto& [id, view] : views_) view->PhaseChanged(phase);
}

void ViewManager::Pass(int playerId) {
    for (auto& [id, view] : views_) view->Pass(playerId);
}

// Takes a reason, which an EndGameAction does not carry; passing that action to Execute does not
// lead here.
void ViewManager::EndGame(int winnerId, EndGameReason reason) {
    for (auto& [id, view] : views_) view->EndGame(winnerId, reason);
}

void ViewManager::DealDamage(const std::vector<std::pair<EffectTarget, int>>& damage,
                             const std::string& uiEffectId) {
    for (auto& [id, view] : views_) view->DealDamage(damage, uiEffectId);
}

// Every view gets the same isOwner; it is not adapted to the player behind the view.
void ViewManager::SetStatusText(const std::string& message, bool isOwner) {
    for (auto& [id, view] : views_) view->SetStatusText(message, isOwner);
}

void ViewManager::TargetsSelected(const std::vector<EffectTarget>& targets) {
    for (auto& [id, view] : views_) view->TargetsSelected(targets);
}

void ViewManager::ChoiceSelected(int cardId, int choiceIdx) {
    for (auto& [id, view] : views_) view->ChoiceSelected(cardId, choiceIdx);
}

void ViewManager::DamageAssigned(const std::vector<DamageAssignment>& assignments) {
    for (auto& [id, view] : views_) view->DamageAssigned(assignments);
}

} // namespace QueltServerCore

/*
 * Turns a click on a card or portrait into the matching content of the debug actions panel.
 * CardClick first looks for the object among the targets of the current prompt and, if it is
 * there, shows it as a target. Otherwise a card with an ActionCard goes to ShowActions, which also
 * sets up swiping, so that the next card comes back to ShowActions. The clicks need battleboard,
 * which OnWake looks for among the parents when it is unset.
 */
#include "board/debug/AIDebugCardActionsManager.h"

#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "board/cards/BoardLog.h"
#include "board/debug/AIDebugCardActionsPanel.h"
#include "board/input/zoom/CardSwipeManager.h"
#include "board/ui/BattleboardPanelsManager.h"
#include "board/ViewCard.h"
#include "board/ViewPlayer.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/RawImage.h"

#include <algorithm>

namespace quelt {

using namespace QueltServerCore;
using zub::Field;

namespace {

using Manager = AIDebugCardActionsManager;

const zub::Member members[] = {
    Field<&Manager::cardSwipeManager>("cardSwipeManager"),
    Field<&Manager::battleboard>("battleboard"),
    platform::Operation<&Manager::CardClick>("CardClick"),
};

// Null when there is none.
const EffectTarget* findTarget(const TargetedEffectInfo* prompt, int id, TargetType type) {
    if (!prompt) return nullptr;
    // Id and type must both match, so that a card and a player with the same id are not mixed up.
    // The result points into the prompt's own list and must not outlive it.
    const auto found = std::ranges::find_if(
        prompt->Targets, [&](const EffectTarget& one) { return one.Id == id && one.TargetType == type; });
    return found == prompt->Targets.end() ? nullptr : &*found;
}

} // namespace

const zub::MemberTable Manager::Members{"AIDebugCardActionsManager", &Component::Members, members};

void AIDebugCardActionsManager::OnWake() {
    if (!battleboard) battleboard = Owner().InParents<Battleboard>(platform::Search::All);
}

void AIDebugCardActionsManager::CardClick(Object object) {
    BoardLog().Log("[CardActionsManager] [CardClick] {0}", object->Name());
    if (!battleboard->uiController->InputStatus()) return;
    const TargetedEffectInfo* prompt = battleboard->debugTargetedEffectInfo.get();
    AIDebugCardActionsPanel& panel = *battleboard->uiController->panels->aiDebugCardActionsPanel;
    // Targets have no neighbours. Those of the last card would still be there.
    if (cardSwipeManager) cardSwipeManager->Init(object, std::vector<Object>());
    if (const auto view = object->Get<ViewCard>()) {
        const CardData* card = view->Card();
        // Being a target goes before the card's own actions, so a card that is both is shown as a
        // target.
        if (const EffectTarget* target = card ? findTarget(prompt, card->Id, TargetType::Card) : nullptr) {
            panel.SetEffectTarget(*target, *card);
            panel.ShowInstantly();
        } else if (view->ActionCard) {
            // Replaces the empty list of neighbours set above, so that swiping works from this
            // card.
            ShowActions(object);
        }
    } else if (const auto player = object->Get<ViewPlayer>()) {
        const PlayerData* data = player->Player();
        if (const EffectTarget* target = data ? findTarget(prompt, data->Id, TargetType::Player) : nullptr) {
            panel.SetEffectTarget(*target, player->avatar->Texture);
            panel.ShowInstantly();
        }
    } else {
        BoardLog().LogWarning(
            "[AIDebugCardActionsManager] [CardClick] object '{0}' is not card and player???", object->Name());
    }
}

void AIDebugCardActionsManager::ShowActions(const Object& card) {
    AIDebugCardActionsPanel& panel = *battleboard->uiController->panels->aiDebugCardActionsPanel;
    const ViewCard& view = card->Need<ViewCard>();
    // A card that was clicked has an ActionCard here. A neighbour reached by swiping may have none
    // and then shows its plain data.
    if (view.ActionCard)
        panel.SetAction(*view.ActionCard);
    else if (view.Card())
        panel.SetCard(*view.Card());
    panel.ShowInstantly();
    // Each card shown calls Init again with itself as the new starting point. The callback holds
    // this, so the manager has to live as long as the callback can be called.
    if (cardSwipeManager) cardSwipeManager->Init(card, [this](const Object& next) { ShowActions(next); });
}

} // namespace quelt

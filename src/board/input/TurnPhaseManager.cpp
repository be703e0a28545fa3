#include "board/input/TurnPhaseManager.h"

#include "board/Battleboard.h"
#include "board/input/BoardInput.h"
#include "platform/core/scene/Object.h"
#include "uikit/cards/GameObjectActiver.h"
#include "uikit/cards/ZubCardSystem.h"
#include "uikit/cards/ZubInputMode.h"

namespace quelt {

namespace {

using zub::Field;

const zub::Member members[] = {
    Field<&TurnPhaseManager::inputMode>("inputMode"),
    Field<&TurnPhaseManager::battleboard>("battleboard"),
};

} // namespace

const zub::MemberTable TurnPhaseManager::Members{"TurnPhaseManager", &Component::Members, members};

void TurnPhaseManager::OnWake() {
    if (!battleboard) battleboard = Owner().InParents<Battleboard>(platform::Search::All);
}

bool TurnPhaseManager::IsApplicable(const std::string& phaseName) const {
    return Owner().Name() == phaseName;
}

void TurnPhaseManager::Apply(const QueltServerCore::PhaseInfo& phase) {
    if (auto activer = inputMode->Owner().Get<GameObjectActiver>())
        activer->condition = zub::ToText(phase.Phase);
    const platform::Handle<ZubCardSystem> cardSystem = battleboard->cardSystem;
    if (auto standard = inputMode->Owner().Get<IStandardInput>()) {
        cardSystem->PushInputMode([=] { return standard->Initialize(*cardSystem); }, "StandardInput");
    } else {
        cardSystem->SetInputMode(inputMode);
    }
}

} // namespace quelt

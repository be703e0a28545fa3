#include "board/flow/TurnFlow.h"

#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "board/BoardSides.h"
#include "board/cards/BBView.h"
#include "board/cards/BoardLog.h"
#include "board/cards/BoardTable.h"
#include "board/cards/CardsStacker.h"
#include "board/input/InputModesManager.h"
#include "board/input/TurnPhaseManager.h"
#include "board/presentation/FlyingTextForNextTurn.h"
#include "board/presentation/PhaseHintPanel.h"
#include "board/presentation/PhaseInformerView.h"
#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"
#include "uikit/cards/ZubCardSystem.h"

using namespace QueltServerCore;

namespace quelt {

namespace {

// Buttons come back so long after the input, for those who click in haste.
constexpr float ButtonsAfterSeconds = 1;

double now() {
    return zub::Clock::Current().RealTime();
}

// Stations on the way to the next decision.
bool isAnnounced(GamePhaseEnum phase) {
    return phase != GamePhaseEnum::EndPhase_ResolveEffects &&
           phase != GamePhaseEnum::Deal_Damage_ResolveEffects;
}

} // namespace

void TurnFlow::Watch(ViewBase& view) {
    view.ResolveTriggersAction.Subscribe(
        [this](const Prompts& prompts, Queue queue) { ResolveEffects(prompts, queue); });
    view.SetPhaseAction.Subscribe([this](const PhaseInfo& phase) { SetPhase(phase); });
    view.PhaseChangedAction.Subscribe([this](const PhaseInfo& phase) { PhaseChanged(phase); });
}

int TurnFlow::Me() const {
    return board_.GameDetails()->localPlayerId;
}

bool TurnFlow::OnlyWatches() const {
    return board_.GameDetails()->StreamingMode;
}

void TurnFlow::ShowWarnings(const PhaseInfo& phase) const {
    if (!board_.phaseInformerView) return;
    board_.phaseInformerView->SetWarning(phase.ActingPlayerId() == Me() ? phase.Warnings
                                                                        : std::vector<std::string>{});
}

// --- What is told ---

void TurnFlow::PhaseChanged(const PhaseInfo& phase) {
    BoardLog().Log("[PhaseChanged] {0} | phaseInfo = {1}", now(), phase.ToString());
    const auto shown = std::make_shared<const PhaseInfo>(phase);
    board_.Queue().Add([this, shown] { board_.onPhaseChange.Raise(*shown); });
    board_.HidePassesPanel();
    const bool isMine = phase.ActingPlayerId() == Me();
    if (const auto& tell = board_.GameDetails()->OnPhaseChanged) tell(isMine);
    const PhasePtr last = std::exchange(last_, shown);
    if (!isAnnounced(phase.Phase)) return;
    if (!last || !last->Equals(phase)) Announce(phase);
    if (phase.ResolvingTriggers && !isMine) board_.SetInputMode(board_.inputModes->nullInputOppMode);
}

void TurnFlow::Announce(const PhaseInfo& phase) {
    const bool isMyTurn = phase.CurrentPlayerId == Me();
    board_.Queue().Add([this, kind = phase.Phase, text = PhaseSentence(board_, phase, phase.ActingPlayerId()),
                        isMyTurn] {
        if (board_.phaseInformerView)
            board_.phaseInformerView->UpdatePhase(PhaseInformerView::GetPhaseSimple(kind), text, isMyTurn);
    });
    // Most announcements stay on one side: those do not hold the game up for a frame.
    if (std::exchange(announced_, phase.CurrentPlayerId) == phase.CurrentPlayerId) return;
    if (board_.bbView) board_.Queue().Add([this, isMyTurn] { board_.bbView->PlayTurnSounds(isMyTurn); });
    if (const auto banner = board_.flyingTextForNextTurn)
        board_.Queue().Add(*banner, [banner, isMyTurn] { return banner->OnPhaseChanged(isMyTurn); });
}

void TurnFlow::ShowNextPhase(const PhaseInfo& phase) const {
    if (!isAnnounced(phase.NextPhase.Phase)) return;
    board_.uiController->SetNextPhaseText(phase.GetNextPhaseButtonText(Me()), phase.GetNextPhaseText(Me()),
                                          phase.NextPhase.PhasePlayerId == Me());
}

// --- The input of a phase ---

void TurnFlow::SetPhase(const PhaseInfo& phase) {
    BoardLog().Log("[SetPhaseCoreCallback] {0} | phaseInfo = {1}", now(), zub::ToText(phase.Phase));
    board_.HidePassesPanel();
    const auto shown = std::make_shared<const PhaseInfo>(phase);
    board_.Queue().Add([this, shown] { OpenPhase(*shown); });
    // Right behind it: whatever comes later may be a question for the player, which this mode would close.
    if (!IsForMe(phase)) board_.SetInputMode(board_.inputModes->nullInputOppMode);
}

bool TurnFlow::IsForMe(const PhaseInfo& phase) const {
    return phase.InitiativePlayerId == Me() && phase.ActingPlayerId() == Me() && !OnlyWatches();
}

void TurnFlow::OpenPhase(const PhaseInfo& phase) {
    if (board_.State().GameEnded()) return;
    BoardLog().Log("[SetPhaseDo] {0} | Phase: {1}, CurrentPlayer: {2}, InitiativePlayer {3}", now(),
                   zub::ToText(phase.Phase), phase.CurrentPlayerId, phase.InitiativePlayerId);
    if (const auto hints = board_.Hints()) hints->UpdatePanel(phase, phase.ActingPlayerId() == Me());
    ShowNextPhase(phase);
    board_.ResetCardsActions();
    if (phase.ResolvingTriggers && phase.ResolvingTriggersPlayerId != Me()) return;
    if (IsForMe(phase)) {
        board_.UpdateCardsActions(phase.ActionCards);
        for (const auto& turnPhase : board_.Owner().AllInChildren<TurnPhaseManager>(platform::Search::All))
            if (turnPhase->IsApplicable(zub::ToText(phase.Phase))) turnPhase->Apply(phase);
    }
    board_.table->cardsStacker->ReStack();
    ShowWarnings(phase);
    board_.Queue().Add([this] {
        if (board_.cardsSystemManager) board_.cardsSystemManager->EnableObjects(ButtonsAfterSeconds);
    });
}

// --- What the game asks ---

void TurnFlow::ResolveEffects(const Prompts& prompts, Queue queue) {
    if (OnlyWatches()) return;
    BoardLog().Log("[ResolveEffectsCoreCallback] queue = {0}", prompts.size());
    board_.Queue().Add([this, prompts, queue] { OpenPrompt(prompts, queue); });
}

void TurnFlow::OpenPrompt(const Prompts& prompts, Queue queue) {
    if (board_.State().GameEnded()) return;
    BoardLog().Log("[ResolveEffectsDo] Effects resolve | queue = {0} | queueEnum = {1}", prompts.size(),
                   zub::ToText(queue));
    if (prompts.empty()) {
        if (last_) board_.View().SetPhase(*last_);
        return;
    }
    if (const auto hints = board_.Hints(); hints && last_) hints->UpdatePanel(*last_, true);
    if (last_) ShowNextPhase(*last_);
    const bool isTrigger = queue >= Queue::Trigger1;
    if (isTrigger && prompts.size() != 1) return board_.ResolveTriggers(prompts, false, nullptr);
    const EffectInfoPtr& first = prompts.front();
    if (const auto choice = std::dynamic_pointer_cast<const ChoiceEffectInfo>(first)) {
        isTrigger ? ListChoices(choice) : board_.ResolveChoice(choice, nullptr);
    } else if (const auto targeted = std::dynamic_pointer_cast<const TargetedEffectInfo>(first)) {
        board_.ResolveTargetedEffect(targeted, nullptr, false, CardPlays::NoPower);
    } else if (const auto damage = std::dynamic_pointer_cast<const AssignDamageEffectInfo>(first)) {
        board_.ResolveAssignDamageEffect(damage, nullptr, CardPlays::NoPower);
    } else {
        board_.ExecuteMove(std::make_shared<ResolveEffectMove>(first->Id));
    }
}

void TurnFlow::ListChoices(const std::shared_ptr<const ChoiceEffectInfo>& choice) {
    board_.choiceEffectsPopup->Reset(false, nullptr);
    board_.choiceEffectsPopup->AddButtonsPack(choice, [](bool) {});
    board_.choiceEffectsPopup->ShowInstantly();
}

} // namespace quelt

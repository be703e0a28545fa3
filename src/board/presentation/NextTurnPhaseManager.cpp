/*
 * Turns a stream of phase messages into one event per turn, for the local player or the opponent,
 * and passes on changes of initiative. OnPhaseChange compares each phase with the last one
 * remembered and raises the event after a short delay through turnEvents_, which a newer turn or
 * the end of the game cancels.
 */
#include "board/presentation/NextTurnPhaseManager.h"

#include "board/Battleboard.h"
#include "board/BoardSides.h"
#include "board/PhaseEvent.h"
#include "platform/core/scene/Object.h"
#include "platform/drawing/RichText.h"
#include "platform/ui/TextMesh.h"
#include "shell/widgets/AnimatorPropertyHelper.h"

using platform::Required;
using QueltServerCore::GamePhaseEnum;
using QueltServerCore::PhaseInfo;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&NextTurnPhaseManager::yourTurnEvents>("yourTurnEvents"),
    Field<&NextTurnPhaseManager::oppTurnEvents>("oppTurnEvents"),
    Required(Field<&NextTurnPhaseManager::battleboard>("battleboard")),
    Field<&NextTurnPhaseManager::initiativeHelper>("initiativeHelper"),
    Required(Field<&NextTurnPhaseManager::playerName>("playerName")),
    Required(Field<&NextTurnPhaseManager::opponentName>("opponentName")),
    platform::Operation<&NextTurnPhaseManager::OnPhaseChange>("OnPhaseChange"),
};

void showMainPhase(platform::TextMesh& label, const std::string& name) {
    // Escaped so that markup in a player's name is shown as plain text.
    label.SetText(platform::RichText::Escape(name) + "'s  Main Phase");
}

} // namespace

const zub::MemberTable NextTurnPhaseManager::Members{"NextTurnPhaseManager", &Component::Members, members};

void NextTurnPhaseManager::SetPlayerNames(const std::string& player, const std::string& opponent) {
    showMainPhase(*playerName, player);
    showMainPhase(*opponentName, opponent);
}

bool NextTurnPhaseManager::BeginsTurn(const PhaseInfo& phase) const {
    // The first phase told counts as the start of a turn, whichever it is.
    if (!mLastPhase) return true;
    // After Opp_EndPhase of player 1, Cur_MainPhase of player 2 begins a turn, but that of player
    // 1 does not.
    return phase.Phase == GamePhaseEnum::Cur_MainPhase && mLastPhase->Phase == GamePhaseEnum::Opp_EndPhase &&
           phase.CurrentPlayerId != mLastPhase->CurrentPlayerId;
}

void NextTurnPhaseManager::OnPhaseChange(const PhaseInfo& phase) {
    if (phase.InitiativePlayerId != mLastInitiativePlayerId) {
        mLastInitiativePlayerId = phase.InitiativePlayerId;
        if (initiativeHelper)
            initiativeHelper->SetInt(IsLocalPlayer(*battleboard, phase.InitiativePlayerId) ? 1 : 2);
    }
    // Asked before mLastPhase is overwritten, since it compares with the old value.
    const bool isNewTurn = BeginsTurn(phase);
    // Other phases are not remembered, so one that comes between Opp_EndPhase and the next
    // Cur_MainPhase does not hide the change of turn.
    if (isNewTurn || phase.Phase == GamePhaseEnum::Opp_EndPhase)
        mLastPhase = Moment{phase.Phase, phase.CurrentPlayerId};
    if (!isNewTurn) return;
    // If two turns begin within 0.2 seconds, only the later one raises its event.
    turnEvents_.Cancel();
    const bool isMine = IsLocalPlayer(*battleboard, phase.CurrentPlayerId);
    turnEvents_ = Schedule(0.2, [this, isMine] { (isMine ? yourTurnEvents : oppTurnEvents).Raise(); });
}

void NextTurnPhaseManager::OnGameEnd() {
    // An event still waiting would otherwise be raised after the end.
    turnEvents_.Cancel();
    Owner().SetActive(false);
}

} // namespace quelt

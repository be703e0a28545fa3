/*
 * Sends the gathered blockers to the board as one move and keeps the phase hints informed of who
 * is picked. CombatDeclaration owns the list and declares the hooks overridden here; ApplyBlock
 * takes the list from it, and CancelBlock has it called off.
 */
#include "board/input/DeclareBlockersInput.h"

#include "board/Battleboard.h"
#include "board/presentation/PhaseHintPanel.h"
#include "engine/GameMove.h"
#include "foundation/Logging.h"

using QueltServerCore::ActionCard;
using QueltServerCore::MoveCardReason;

namespace quelt {

const zub::MemberTable DeclareBlockersInput::Members{"DeclareBlockersInput", &CombatDeclaration::Members, {}};

const CombatDeclaration::Kind& DeclareBlockersInput::GetKind() const {
    // A blocker that is taken back moves with the reason Play, where an attacker uses Move.
    static const Kind kind{"DeclareBlockersInput", "Block",
                           "BlockCancel",          MoveCardReason::Block,
                           MoveCardReason::Play,   &ActionCard::CanBlock};
    return kind;
}

void DeclareBlockersInput::ShowGathered(const Cards& cards) {
    std::vector<int> ids;
    for (const CardData& card : cards) ids.push_back(card.Id);
    // The panel gets the full list of ids and not the change, so an empty list tells it that no
    // card is left.
    if (const auto hints = battleboard->Hints()) hints->OnCardsInCombatUpdated(ids);
}

void DeclareBlockersInput::ApplyBlock() {
    zub::ZubLogger::Log("#inputs# [ApplyBlock] <<< ");
    std::vector<int> ids;
    for (const CardData& card : TakeCards()) ids.push_back(card.Id);
    // Without a blocker the rules would block the whole attack.
    if (!ids.empty()) battleboard->ExecuteMove(std::make_shared<QueltServerCore::DeclareBlockersMove>(ids));
}

void DeclareBlockersInput::CancelBlock() {
    zub::ZubLogger::Log("#inputs# [CancelBlock] <<< ");
    CancelAll();
    zub::ZubLogger::LogWarning("#inputs# [_cancelBlockAction] selected cards = {0}", 0);
}

} // namespace quelt

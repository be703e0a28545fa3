/*
 * Sends the gathered attackers to the board, either as one joint move or as separate fights.
 * Picking, taking back and the list itself belong to CombatDeclaration; this class supplies its
 * settings through GetKind, reacts through ShowGathered, and empties the list through TakeCards
 * when the player confirms.
 */
#include "board/input/DeclareAttakersInput.h"

#include "board/Battleboard.h"
#include "client/QueltPlayerPrefs.h"
#include "engine/GameMove.h"
#include "platform/core/scene/Object.h"

using QueltServerCore::ActionCard;
using QueltServerCore::MoveCardReason;

namespace quelt {

namespace {

const zub::Member members[] = {
    zub::Field<&DeclareAttakersInput::attackSeparatelyButton>("attackSeparatelyButton")};

} // namespace

const zub::MemberTable DeclareAttakersInput::Members{"DeclareAttakersInput", &CombatDeclaration::Members,
                                                     members};

const CombatDeclaration::Kind& DeclareAttakersInput::GetKind() const {
    static const Kind kind{"DeclareAttakersInput", "Attack",
                           "AttackCancel",         MoveCardReason::Attack,
                           MoveCardReason::Move,   &ActionCard::CanAttack};
    return kind;
}

void DeclareAttakersInput::ShowGathered(const Cards& cards) {
    // There has to be something to separate: with one attacker the button stays hidden, with two
    // it appears if the preference is on.
    if (attackSeparatelyButton)
        attackSeparatelyButton->SetActive(cards.size() > 1 && QueltPlayerPrefs::AttackSeparatelyEnabled.Value());
}

void DeclareAttakersInput::ApplyAttack() {
    std::vector<int> ids;
    for (const CardData& card : TakeCards()) ids.push_back(card.Id);
    if (!ids.empty())
        battleboard->ExecuteMove(std::make_shared<QueltServerCore::DeclareAttackersMove>(ids, false));
}

void DeclareAttakersInput::ApplyAttackSeparately() {
    const Cards attackers = TakeCards();
    if (attackers.empty()) return;
    // Only after the empty check, so that a call with nothing to send leaves the present input as
    // it is.
    battleboard->NullInput();
    battleboard->AttackSeparatelyExecute(attackers);
}

} // namespace quelt

/*
 * Answers questions about one card's permitted actions: whether a given move fits them, and which
 * stored evaluation ranks first. It reads the flags and lists filled in elsewhere and changes
 * nothing.
 */
#include "engine/ActionCard.h"

#include "ai/CardEval.h"
#include "engine/GameMove.h"

#include <algorithm>
#include <fmt/core.h>

namespace QueltServerCore {

// The special members are defined here because the header only declares CardEvalResult, and
// copying or destroying the vector of them needs the full type.
ActionCard::ActionCard() = default;
ActionCard::ActionCard(const ActionCard&) = default;
ActionCard::ActionCard(ActionCard&&) noexcept = default;
ActionCard& ActionCard::operator=(const ActionCard&) = default;
ActionCard& ActionCard::operator=(ActionCard&&) noexcept = default;
ActionCard::~ActionCard() = default;

// Among equal weights the first wins: 5, 2, 2 gives the second entry. The pointer leads into
// Evals, so it lasts only until that vector changes.
const CardEvalResult* ActionCard::HighestEval() const {
    const auto lowest = std::ranges::min_element(Evals, {}, &CardEvalResult::Weight);
    return lowest == Evals.end() ? nullptr : &*lowest;
}

namespace {

bool contains(const std::vector<int>& ids, int id) {
    return std::ranges::find(ids, id) != ids.end();
}

} // namespace

// Checks this card's part of the move only, not the other attackers or blockers in it. Kinds of
// move not listed here pass.
bool ActionCard::MoveValid(const GameMove& move) const {
    if (const auto* play = dynamic_cast<const PlayCardMove*>(&move)) return CanPlay && play->CardId == Id;
    if (const auto* attack = dynamic_cast<const DeclareAttackersMove*>(&move))
        return CanAttack && contains(attack->Attackers, Id);
    if (const auto* block = dynamic_cast<const DeclareBlockersMove*>(&move))
        return CanBlock && contains(block->Blockers, Id);
    if (const auto* power = dynamic_cast<const PlayPowerMove*>(&move))
        return CanUsePowers &&
               std::ranges::any_of(Powers, [&](const PowerData& data) { return data.Id == power->PowerId; });
    return true;
}

std::string ActionCard::ToString() const {
    const auto flag = [](bool value) { return value ? "True" : "False"; };
    return fmt::format("[ActionCard: CardId={0}, CanPlay={1}, CanAttack={2}, CanBlock={3}, CanUsePowers={4}]",
                       Card.Id, flag(CanPlay), flag(CanAttack), flag(CanBlock), flag(CanUsePowers));
}

} // namespace QueltServerCore

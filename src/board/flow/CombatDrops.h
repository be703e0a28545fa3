#pragma once

#include "board/input/BoardInput.h"

#include <string>
#include <vector>

namespace quelt {

class Battleboard;
class ViewCard;

// What happens to cards that are dropped on the table, and what the buttons of a fight do.
class CombatDrops {
public:
    using CardObject = platform::Handle<platform::Object>;

    explicit CombatDrops(Battleboard& board) : board_(board) {}

    void Play(const CardObject& card);
    void Discard(const CardObject& card);
    void Fight(const CardObject& card);
    void LeaveFight(const CardObject& card);
    // Back to where it came from.
    void Refuse(const CardObject& card);

    void ApplyAttack();
    void ApplyAttackSeparately();
    void CancelAttack();
    void ApplyBlock();
    void CancelBlock();
    void AttackSeparately(const std::vector<QueltServerCore::CardData>& attackers);

private:
    using AttackOperation = void (IDeclareAttakersInput::*)(const QueltServerCore::CardData&);
    using BlockOperation = void (IDeclareBlockersInput::*)(const QueltServerCore::CardData&);

    // As an attacker, or as a blocker, or no longer: whatever the card can be.
    void Declare(const CardObject& card, const std::string& tag, AttackOperation attack,
                 BlockOperation block);
    // Missing when the drop is refused, or what was dropped is no card.
    platform::Handle<ViewCard> Dropped(const CardObject& card, const std::string& tag);

    Battleboard& board_;
};

} // namespace quelt

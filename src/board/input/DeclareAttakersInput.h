#pragma once

#include "board/input/CombatDeclaration.h"

namespace quelt {

class DeclareAttakersInput : public CombatDeclaration, public IDeclareAttakersInput {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // One fight for each attacker: only for players who want it. May be missing.
    Object attackSeparatelyButton;

    void DeclareCardAttack(const CardData& card) override { Declare(card); }
    void CancelCardAttack(const CardData& card) override { TakeBack(card); }
    void ApplyAttack() override;
    void ApplyAttackSeparately() override;
    void CancelAttack() override { CancelAll(); }
    void SendFightersBack() override { SendBack(); }

protected:
    const Kind& GetKind() const override;
    void ShowGathered(const Cards& cards) override;
};

} // namespace quelt

/*
 * Maps the blocking calls of the input interface onto the declaration code shared with attacking:
 * declaring, taking back and sending back are passed straight on, while applying and cancelling
 * have bodies of their own.
 */
#pragma once

#include "board/input/CombatDeclaration.h"

namespace quelt {

class DeclareBlockersInput : public CombatDeclaration, public IDeclareBlockersInput {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void DeclareCardBlock(const CardData& card) override { Declare(card); }
    void CancelCardBlock(const CardData& card) override { TakeBack(card); }
    void ApplyBlock() override;
    void CancelBlock() override;
    void SendFightersBack() override { SendBack(); }

protected:
    const Kind& GetKind() const override;
    void ShowGathered(const Cards& cards) override;
};

} // namespace quelt

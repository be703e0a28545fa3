#pragma once

#include "board/input/BoardInputMode.h"

namespace quelt {

class BoardRow;

// Champions are gathered for an attack or a block before the declaration is sent: the first one opens the
// mode, each later one joins, and any can be taken back. Those that have not been sent when the phase ends,
// by whatever comes in between, go back.
class CombatDeclaration : public BoardInputMode {
public:
    using CardData = QueltServerCore::CardData;
    using Cards = std::vector<CardData>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    InputModeEnd Initialize(ZubCardSystem& cardSystem);
    InputModeEnd Refresh(ZubCardSystem& cardSystem);
    std::string EvaluateStateCard(const Object& card) const;

protected:
    // What differs between the two.
    struct Kind {
        const char* Name;
        const char* PickState;
        const char* CancelState;
        QueltServerCore::MoveCardReason PickReason, CancelReason;
        bool QueltServerCore::ActionCard::*CanPick;
    };
    virtual const Kind& GetKind() const = 0;
    // Other cards are gathered than before.
    virtual void ShowGathered(const Cards& /*cards*/) {}

    void Declare(const CardData& card);
    void TakeBack(const CardData& card);
    void CancelAll();
    void SendBack();
    // The gathered cards, when they may be sent now. None are gathered from then on.
    Cards TakeCards();

private:
    platform::Handle<BoardRow> Row() const;
    void CloseGaps();
    void Move(const CardData& card, QueltServerCore::MoveCardReason reason, bool dontRestack);

    // Their order is that in which they were picked.
    Cards cards_;
    // Until the last one has arrived, nothing is sent or called off.
    int underWay_ = 0;
};

} // namespace quelt

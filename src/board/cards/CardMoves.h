#pragma once

#include "board/cards/BoardTable.h"
#include "uikit/cards/MoveCardAnim.h"

namespace quelt {

// One batch of cards on its way over the table. What the game says comes with the event, and the game may be
// far ahead of the picture. What lies on the table is asked only when the batch starts, as it does in its
// turn.
class CardMoves {
public:
    using CardData = QueltServerCore::CardData;
    using MoveCardReason = QueltServerCore::MoveCardReason;
    using ViewCards = std::vector<platform::Handle<ViewCard>>;

    CardMoves(BoardTable& table, std::vector<CardData> cards, MoveCardReason reason, bool dontRestack);

    // To where the reason and the first card say.
    void Start();

private:
    bool Is(std::initializer_list<MoveCardReason> reasons) const;
    std::string Destination() const;
    MoveCardAnimItem::Transitions Transitions(const platform::Handle<ZubBaseScroller>& to) const;
    bool LeavesOut(const BattleboardTransition& transition) const;
    void MoveTo(const platform::Handle<ZubBaseScroller>& to);
    void Take(const CardData& card, const platform::Handle<ZubBaseScroller>& to,
              const MoveCardAnimItem::Transitions& transitions, MoveCardAnim& move);
    int IndexIn(const platform::Handle<ZubBaseScroller>& to, const ViewCard& card) const;
    void ShowFaces(const ViewCards& cards, CardTextureSize size) const;
    void WaitForClick();
    void ShowOpponentsCards();

    BoardTable& table_;
    const std::vector<CardData> cards_;
    const MoveCardReason reason_;
    const bool dontRestack_;
    const bool isMine_;
    bool localHasInitiative_ = false;
    ViewCards zoomed_;
};

} // namespace quelt

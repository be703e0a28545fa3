/*
 * Keeps one player's view of a draft by applying moves one after another. Execute changes a copy
 * and returns it, so the old state stays as it was. A pick is taken out of the hand in
 * LastReceive, so it must be applied after its hand.
 */
#include "online/gloamdraft/core/DraftUiGameState.h"

#include "online/gloamdraft/core/DraftStatus.h"
#include "online/gloamdraft/core/GloamDraftLogic.h"

#include <algorithm>

namespace quelt {

using Logic = GloamDraftLogic;
using State = DraftUiStateEnum;

zub::EnumNames NamesOf(DraftStatus) {
    static constexpr zub::EnumName names[] = {{"InProgress", 0},  {"P1Timeout", 1}, {"P2Timeout", 2},
                                              {"BothTimeout", 3}, {"P1Concede", 4}, {"P2Concede", 5},
                                              {"Finished", 6}};
    return names;
}

DraftUiGameState DraftUiGameState::Execute(const GloamDraftMoveData& move) const {
    DraftUiGameState next = *this;
    const auto keep = [&](State state, Ids& pileOfOthers) {
        // LastReceive is still the hand picked from: with b kept of a b c d e, b joins the drafted
        // cards and a c d e the other pile.
        const Ids others = Logic::Rest(LastReceive, move.Cards);
        next.CurrentState = state;
        next.DraftedCards.insert(next.DraftedCards.end(), move.Cards.begin(), move.Cards.end());
        pileOfOthers.insert(pileOfOthers.end(), others.begin(), others.end());
    };
    if (Logic::IsSend1(move)) {
        keep(State::Sent1, next.PassedCards);
    } else if (Logic::IsSend2(move)) {
        keep(State::Sent2, next.BurnedCards);
    } else if (Logic::IsRecieve5(move) || Logic::IsRecieve4(move) || Logic::IsEndMove(move)) {
        next.CurrentState = Logic::IsEndMove(move)    ? State::Ended
                            : Logic::IsRecieve5(move) ? State::Received5
                                                      : State::Received4;
        next.LastReceive = move.Cards;
    } else {
        throw zub::ArgumentError("GloamDraftMoveData");
    }
    return next;
}

int DraftUiGameState::Round() const {
    // Two cards are burned in a round: 0 give round 1, 18 give round 10, and the 20 at the end
    // would give 11, hence the cap.
    return std::min(static_cast<int>(BurnedCards.size()) / 2 + 1, 10);
}

} // namespace quelt

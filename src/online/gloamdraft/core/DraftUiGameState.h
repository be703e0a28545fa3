#pragma once

#include "online/gloamdraft/core/GloamDraftMoveData.h"

namespace quelt {

// What the player at this device has seen or done last.
enum class DraftUiStateEnum : int { Received5, Received4, Sent1, Sent2, NotStarted, Ended };

// A draft so far, as one player sees it.
struct DraftUiGameState {
    using Ids = std::vector<std::string>;

    bool operator==(const DraftUiGameState&) const = default;

    // The state after a move of this player. Throws an ArgumentError for a hand or a pick of another size.
    DraftUiGameState Execute(const GloamDraftMoveData& move) const;
    // 1 to 10.
    int Round() const;

    DraftUiStateEnum CurrentState = DraftUiStateEnum::NotStarted;
    Ids DraftedCards, PassedCards, BurnedCards;
    // His hand, or the one that he has picked from.
    Ids LastReceive;
};

} // namespace quelt

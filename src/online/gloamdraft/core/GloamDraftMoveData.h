#pragma once

#include "foundation/Members.h"

#include <string>
#include <vector>

namespace quelt {

enum class GloamDraftMoveType : int {
    send,   // what a player keeps of his hand
    receive // a new hand
};
zub::EnumNames NamesOf(GloamDraftMoveType);

// One move of a draft, as its players see it and as the game server writes it.
struct GloamDraftMoveData : zub::Bindable {
    GloamDraftMoveData() = default;
    GloamDraftMoveData(GloamDraftMoveType type, std::vector<std::string> cards)
        : MoveType(type), Cards(std::move(cards)) {}

    const zub::MemberTable& GetMembers() const override;
    bool operator==(const GloamDraftMoveData& other) const {
        return MoveType == other.MoveType && Cards == other.Cards;
    }

    // A hand without cards: the draft has ended.
    static GloamDraftMoveData END_MOVE() { return {}; }

    GloamDraftMoveType MoveType = GloamDraftMoveType::receive;
    // Ids, in the order in which they were dealt or picked.
    std::vector<std::string> Cards;
};

} // namespace quelt

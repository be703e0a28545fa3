#include "board/BoardSides.h"

#include "board/Battleboard.h"
#include "board/ViewPlayer.h"

namespace quelt {

namespace {

const QueltServerCore::PlayerData* dataOf(const platform::Handle<ViewPlayer>& player) {
    return player ? player->Player() : nullptr;
}

} // namespace

bool IsLocalPlayer(const Battleboard& board, int playerId) {
    const auto* local = dataOf(board.myPlayer);
    return local && local->Id == playerId;
}

std::string PlayerName(const Battleboard& board, int playerId) {
    for (const auto& player : {board.myPlayer, board.oppPlayer})
        if (const auto* data = dataOf(player); data && data->Id == playerId) return data->Name;
    return {};
}

} // namespace quelt

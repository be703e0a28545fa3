#include "board/BoardSides.h"

#include "board/Battleboard.h"
#include "board/ViewPlayer.h"
#include "cards/XmlLoaders.h"
#include "foundation/Text.h"
#include "platform/drawing/RichText.h"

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

std::string PhaseSentence(const Battleboard& board, const QueltServerCore::PhaseInfo& phase,
                          int actingPlayerId) {
    const bool isMyTurn = IsLocalPlayer(board, phase.CurrentPlayerId);
    if (phase.ResolvingTriggers && IsLocalPlayer(board, actingPlayerId) != isMyTurn)
        return isMyTurn ? "Opponent resolving an effect" : "You resolving an effect";
    QueltServerCore::OrvelXmlLoader loader;
    return zub::ReplaceAll(
        QueltServerCore::PhaseDescription::GetPhaseDescription(zub::ToText(phase.Phase), loader),
        "_initiative_", platform::RichText::Escape(PlayerName(board, actingPlayerId)));
}

} // namespace quelt

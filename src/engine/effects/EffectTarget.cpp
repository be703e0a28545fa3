/*
 * Builds the description of one card or player that prompts and answers carry, from a card in the
 * game, from card data or from a player. Ids and flags are copied, so they do not follow later
 * changes of the state.
 */
#include "engine/effects/EffectTarget.h"

#include "ai/CardEval.h"
#include "engine/CardData.h"
#include "engine/GameState.h"

namespace QueltServerCore {

EffectTarget::EffectTarget(int id, QueltServerCore::TargetType type) : Id(id), TargetType(type) {}

EffectTarget::EffectTarget(const GameCard& card, const GameState& state)
    : Id(card.Id), TargetType(QueltServerCore::TargetType::Card), ControllerId(card.ControllerId(state)),
      OwnerId(card.OwnerId), IsChampion(card.IsChampion()), IsToken(card.Is(state, PropertyId::Token)),
      Properties(state.CardProperties.AllPropertyIds(card.Id)) {
    // Outside play both flags below keep their default of false, whatever properties the card has;
    // Properties is filled either way.
    if (card.Location != CardLocation::InPlay) return;
    IsUnbreakable = card.Is(state, PropertyId::Unbreakable);
    IsUnbanishable = card.Is(state, PropertyId::Unbanishable);
}

EffectTarget::EffectTarget(const CardData& card)
    : Id(card.Id), TargetType(QueltServerCore::TargetType::Card), ControllerId(card.ControllerId),
      OwnerId(card.OwnerId), IsChampion(card.Type == CardType::Champion), IsToken(card.IsToken()),
      Properties(card.Properties) {
    if (card.Location != CardLocation::InPlay) return;
    IsUnbreakable = card.Is(PropertyId::Unbreakable);
    IsUnbanishable = card.Is(PropertyId::Unbanishable);
}

// TargetType keeps its default, Player.
EffectTarget::EffectTarget(const GamePlayer& player)
    : Id(player.PlayerId()), ControllerId(player.PlayerId()), OwnerId(player.PlayerId()) {}

} // namespace QueltServerCore

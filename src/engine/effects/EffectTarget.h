#pragma once

#include "engine/CardProperty.h"
#include "engine/Enums.h"

#include <memory>
#include <vector>

namespace QueltServerCore {

class GamePlayer;
class GameState;
struct CardData;
struct CardEvalResult;
struct GameCard;

// One card or player that an effect may act on, or was told to act on.
struct EffectTarget {
    EffectTarget() = default;
    EffectTarget(int id, QueltServerCore::TargetType type);
    EffectTarget(const GameCard& card, const GameState& state);
    explicit EffectTarget(const CardData& card);
    explicit EffectTarget(const GamePlayer& player);

    int Id = 0;
    QueltServerCore::TargetType TargetType = QueltServerCore::TargetType::Player;
    int ControllerId = 0, OwnerId = 0; // the player's own id for a player
    bool IsChampion = false, IsToken = false;
    bool IsUnbreakable = false, IsUnbanishable = false; // in play only
    zub::InternedText Warning;                          // shown beside the target in the prompt
    PropertySet Properties;

    // Ratings by a computer player for the debug views; the rules leave them empty.
    std::shared_ptr<std::vector<CardEvalResult>> Evals;
    std::shared_ptr<const CardEvalResult> HighestEval;

    bool IsSameAs(const EffectTarget& other) const {
        return Id == other.Id && TargetType == other.TargetType;
    }
};

} // namespace QueltServerCore

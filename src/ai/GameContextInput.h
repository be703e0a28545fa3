#pragma once

#include "engine/ActionCard.h"
#include "engine/effects/EffectInfo.h"
#include "engine/GamePlayer.h"

#include <memory>
#include <vector>

namespace QueltServerCore {

class GamePhase;

enum class GameContextInputType : int { ResolveTrigger, CardInput, GameEnded };
zub::EnumNames NamesOf(GameContextInputType);

// What a game waits for. This plain kind stands for the end of the game: nothing more.
struct GameContextInput {
    GameContextInput(GameContextInputType type, const GamePhase& phase) : InputType(type), Phase(&phase) {}
    virtual ~GameContextInput() = default;

    GameContextInputType InputType;
    const GamePhase* Phase; // never null
};

// A decision of one player.
struct GameContextActiveInput : GameContextInput {
    GamePlayer ActivePlayer;

protected:
    GameContextActiveInput(GameContextInputType type, const GamePhase& phase, GamePlayer player)
        : GameContextInput(type, phase), ActivePlayer(std::move(player)) {}
};

// Prompts wait for the player; the first one is answered next.
struct GameContextEffectInput : GameContextActiveInput {
    GameContextEffectInput(const GamePhase& phase, GamePlayer player, std::vector<EffectInfoPtr> prompts)
        : GameContextActiveInput(GameContextInputType::ResolveTrigger, phase, std::move(player)),
          EffectQueue(std::move(prompts)) {}

    std::vector<EffectInfoPtr> EffectQueue;
};

// The player may act with cards, or pass.
struct GameContextCardInput : GameContextActiveInput {
    GameContextCardInput(const GamePhase& phase, GamePlayer player, std::vector<ActionCard> actions)
        : GameContextActiveInput(GameContextInputType::CardInput, phase, std::move(player)),
          Actions(std::move(actions)) {}

    std::vector<ActionCard> Actions;
};

using GameContextInputPtr = std::shared_ptr<const GameContextInput>;

} // namespace QueltServerCore

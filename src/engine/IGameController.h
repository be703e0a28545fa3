#pragma once

#include "engine/Enums.h"
#include "engine/GameMove.h"

#include <string>

namespace QueltServerCore {

// Drives one game: whoever decides something hands the move to it, and it carries out, saves or sends, and
// shows what comes of it. All but the first three are for developers.
class IGameController {
public:
    virtual ~IGameController() = default;

    virtual std::string GetLog() = 0;
    virtual void StartGame() = 0;
    virtual void ExecuteMove(GameMovePtr move, bool isOpp) = 0;
    virtual void AddCardToLocation(const std::string& cardName, CardLocation location) = 0;
    virtual void SetGold(int amount) = 0;
    virtual void Draw(int amount, TargetSelectorPlayerEnum player) = 0;
    virtual void Discard(int amount, bool opponent) = 0;
    virtual void OnAbnormalSituation() = 0;
};

} // namespace QueltServerCore

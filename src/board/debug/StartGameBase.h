#pragma once

#include "engine/Enums.h"
#include "engine/GameConfig.h"
#include "engine/GamePlayer.h"
#include "foundation/ZubRandom.h"
#include "shell/popups/ButtonInfo.h"

#include <functional>
#include <memory>
#include <vector>

namespace QueltServerCore {
class IGameController;
class ViewBase;
} // namespace QueltServerCore

namespace quelt {

class AiScriptedGameController;

// A game that is run by a GameController on the board, rather than by start details. Lives as long as the
// board that was started with it.
class StartGameBase {
public:
    StartGameBase(QueltServerCore::GameType type, ButtonInfo reset, std::function<void()> exit);
    virtual ~StartGameBase() = default;

    // Sets the controller up for this game and says what runs it from now on. None here.
    virtual QueltServerCore::IGameController* StartGame(std::shared_ptr<QueltServerCore::ViewBase> view,
                                                        AiScriptedGameController& controller);
    // Throws where it is not implemented.
    virtual void ResetGameState();
    virtual void EndGame(int, QueltServerCore::EndGameReason) {}
    // Whether developers see the computer's hand and how it decides.
    virtual bool IsDebug() const { return false; }

    const std::vector<QueltServerCore::GamePlayer>& GetPlayers() const { return players; }

protected:
    std::vector<QueltServerCore::GamePlayer> players;
    zub::ZubRandom random;
    QueltServerCore::GameConfig gameConfig;
    ButtonInfo _resetGame;
    std::function<void()> _onExit;
};

} // namespace quelt

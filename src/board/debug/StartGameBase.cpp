/*
 * Base for games that a controller runs on the board. It loads the configuration for the game type
 * through an XML loader and keeps the reset button and exit callback for derived classes.
 */
#include "board/debug/StartGameBase.h"

#include "cards/XmlLoaders.h"
#include "foundation/Errors.h"

namespace quelt {

using namespace QueltServerCore;

StartGameBase::StartGameBase(GameType type, ButtonInfo reset, std::function<void()> exit)
    : gameConfig(GameConfig::GetConfig(type, std::make_shared<OrvelXmlLoader>())),
      _resetGame(std::move(reset)), _onExit(std::move(exit)) {}

IGameController* StartGameBase::StartGame(std::shared_ptr<ViewBase>, AiScriptedGameController&) {
    return nullptr;
}

void StartGameBase::ResetGameState() {
    // A derived game that can be reset has to override this.
    throw zub::NotImplementedError("ResetGameState implementation is required");
}

} // namespace quelt

#include "engine/GameConfig.h"

namespace QueltServerCore {

GameConfig GameConfig::GetConfig(GameType gameType, std::shared_ptr<IXmlLoader> loader) {
    GameConfig config(std::move(loader));
    config.AutoPass =
        gameType == GameType::Asynchronous || gameType == GameType::Campaign || gameType == GameType::AI;
    return config;
}

} // namespace QueltServerCore

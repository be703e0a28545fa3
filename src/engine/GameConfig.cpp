#include "engine/GameConfig.h"

namespace QueltServerCore {

GameConfig GameConfig::GetConfig(GameType gameType, std::shared_ptr<IXmlLoader> loader) {
    GameConfig config(std::move(loader));
    config.SkipsLostAttackers = gameType == GameType::Campaign || gameType == GameType::AI;
    config.AutoPass = config.SkipsLostAttackers || gameType == GameType::Asynchronous;
    return config;
}

} // namespace QueltServerCore

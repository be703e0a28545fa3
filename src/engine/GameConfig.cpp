/*
 * Derives a game's switches from its type: Campaign and AI turn on both, Asynchronous turns on
 * AutoPass alone, and other types keep both off.
 */
#include "engine/GameConfig.h"

namespace QueltServerCore {

GameConfig GameConfig::GetConfig(GameType gameType, std::shared_ptr<IXmlLoader> loader) {
    GameConfig config(std::move(loader));
    const bool isAgainstComputer = gameType == GameType::Campaign || gameType == GameType::AI;
    config.AutoPass = isAgainstComputer || gameType == GameType::Asynchronous;
    config.SkipsLostAttackers = isAgainstComputer;
    return config;
}

} // namespace QueltServerCore

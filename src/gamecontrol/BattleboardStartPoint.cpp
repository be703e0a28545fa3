#include "gamecontrol/BattleboardStartPoint.h"

#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "platform/core/scene/SceneManager.h"
#include "shell/nav/Nav2Manager.h"

namespace quelt {

void BattleboardStartPoint::PushBoard(StartBattleboardDetails details) {
    Nav2Manager::Instance()->PushLevel(BoardLevel, [details = std::move(details)](Nav2Screen&) {
        platform::Find<BattleboardUIController>()->gameType = details.gameType;
        platform::Find<Battleboard>()->StartBoard2(details);
    });
}

} // namespace quelt

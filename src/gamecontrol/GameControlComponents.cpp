#include "gamecontrol/GameControlComponents.h"

#include "gamecontrol/BattleboardStartPoint.h"
#include "gamecontrol/VsAiScreenController.h"
#include "platform/core/scene/ComponentFactory.h"
#include "screens/decklists/ListDecksStarter.h"

namespace quelt {

void RegisterGameControlComponents() {
    using platform::ClassOf;
    platform::ComponentFactory::Add(
        {ClassOf<BattleboardStartPoint>(), ClassOf<VsAiScreenController>(), ClassOf<ListDecksStarter>()});
}

} // namespace quelt

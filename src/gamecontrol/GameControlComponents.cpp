#include "gamecontrol/GameControlComponents.h"

#include "gamecontrol/BattleboardStartPoint.h"
#include "gamecontrol/VsAiScreenController.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterGameControlComponents() {
    using platform::ClassOf;
    platform::ComponentFactory::Add({ClassOf<BattleboardStartPoint>(), ClassOf<VsAiScreenController>()});
}

} // namespace quelt

/*
 * Adds BattleboardStartPoint to the component factory.
 */
#include "gamecontrol/GameControlComponents.h"

#include "gamecontrol/BattleboardStartPoint.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterGameControlComponents() {
    using platform::ClassOf;
    platform::ComponentFactory::Add({ClassOf<BattleboardStartPoint>()});
}

} // namespace quelt

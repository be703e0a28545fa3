#include "online/OnlineComponents.h"

#include "online/NotifiedGames.h"
#include "online/RtQueueMan.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterOnlineComponents() {
    using platform::ClassOf;
    platform::ComponentFactory::Add(
        {ClassOf<RtQueueMan>(), ClassOf<NotifiedGameOpener>(), ClassOf<BattleboardNotificationHandler>()});
}

} // namespace quelt

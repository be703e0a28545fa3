#include "online/OnlineComponents.h"

#include "online/BoardReports.h"
#include "online/NotifiedGames.h"
#include "online/RtQueueMan.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterOnlineComponents() {
    using platform::ClassOf;
    platform::ComponentFactory::Add(
        {ClassOf<RtQueueMan>(), ClassOf<NotifiedGameOpener>(), ClassOf<BattleboardNotificationHandler>()});
    platform::ComponentFactory::Add({ClassOf<QueltBugReporterBattleboard>(),
                                     ClassOf<QueltBugReporterAiSaveFile>(),
                                     ClassOf<QueltBugReporterSnapshotsFile>()});
}

} // namespace quelt

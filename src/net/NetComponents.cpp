#include "net/NetComponents.h"

#include "net/ads/ZubAdScript.h"
#include "net/ads/ZubImageAd.h"
#include "net/notifications/DefaultNotificationsFilter.h"
#include "net/notifications/NotificationServerSettings.h"
#include "net/notifications/QueltNotificationsManager.h"
#include "net/notifications/RadarMan.h"
#include "net/notifications/RadarRestriction.h"
#include "net/notifications/SocketTrigger.h"
#include "net/notifications/ZubNotificationAlert.h"
#include "net/notifications/ZubNotificationManager.h"
#include "net/www/ZubNetwork.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterNetComponents() {
    using platform::ClassOf;
    platform::ComponentFactory::Add({
        ClassOf<ZubNetwork>(),
    });
    // Notifications.
    platform::ComponentFactory::Add(
        {ClassOf<ZubNotificationManager>(), ClassOf<ZubNotificationHandler>(),
         ClassOf<DefaultNotificationsFilter>(), ClassOf<QueltNotificationsManager>(),
         ClassOf<ZubNotificationAlert>(), ClassOf<SocketTrigger>(), ClassOf<RadarMan>(),
         ClassOf<RadarRestriction>(), ClassOf<BattleboardRadarRestriction>(),
         ClassOf<DraftRadarRestriction>()});
    platform::SharedAsset::Register({platform::SharedAsset::ClassOf<NotificationServerSettings>()});
    // The makers' own ads.
    platform::ComponentFactory::Add(
        {ClassOf<ZubAdScript>(), ClassOf<ZubImageAd>()});
}

} // namespace quelt

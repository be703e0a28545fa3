#include "net/NetComponents.h"

#include "net/ads/ZubAdScript.h"
#include "net/ads/ZubImageAd.h"
#include "net/diag/Telemetry.h"
#include "net/diag/TelemetrySaver.h"
#include "net/diag/WwwJsonSaver.h"
#include "net/notifications/DefaultNotificationsFilter.h"
#include "net/notifications/QueltNotificationsManager.h"
#include "net/notifications/RadarMan.h"
#include "net/notifications/RadarRestriction.h"
#include "net/notifications/SocketTrigger.h"
#include "net/notifications/ZubNotificationAlert.h"
#include "net/notifications/ZubNotificationManager.h"
#include "net/www/DoNetworkScreen.h"
#include "net/www/DoNetworkScreen2.h"
#include "net/www/WwwCall.h"
#include "net/www/WwwCallInputView.h"
#include "net/www/WwwCallPopupV2.h"
#include "net/www/WwwCallPopupV3.h"
#include "net/www/ZubNetwork.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterNetComponents() {
    using platform::ClassOf;
    using platform::ComponentFactory;
    // Requests and calls, and what is seen while they run.
    ComponentFactory::Add({ClassOf<ZubNetwork>(), ClassOf<WwwCall>(), ClassOf<WwwCallPopupV2>(),
                           ClassOf<WwwCallPopupV3>(), ClassOf<WwwCallInputView>(), ClassOf<DoNetworkScreen>(),
                           ClassOf<DoNetworkScreen2>()});
    ComponentFactory::Add({ClassOf<Telemetry>(), ClassOf<TelemetrySaver>(), ClassOf<WwwJsonSaver>()});
    // Notifications.
    ComponentFactory::Add({ClassOf<ZubNotificationManager>(), ClassOf<ZubNotificationHandler>(),
                           ClassOf<DefaultNotificationsFilter>(), ClassOf<QueltNotificationsManager>(),
                           ClassOf<ZubNotificationAlert>(), ClassOf<SocketTrigger>(), ClassOf<RadarMan>(),
                           ClassOf<RadarRestriction>(), ClassOf<BattleboardRadarRestriction>(),
                           ClassOf<DraftRadarRestriction>()});
    // The makers' own ads.
    ComponentFactory::Add({ClassOf<ZubAdScript>(), ClassOf<ZubImageAd>()});
}

} // namespace quelt

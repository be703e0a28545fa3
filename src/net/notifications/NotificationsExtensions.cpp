/*
 * Picks one notification platform by the build's flags and hands it to the manager, which starts
 * it. The mobile address and request hook serve only the push branch, and the desktop address
 * callback only the fallback.
 */
#include "net/notifications/NotificationsExtensions.h"

#include "net/notifications/DesktopNotificationPlatform.h"
#include "net/notifications/FirebaseNotificationPlatform.h"
#include "net/notifications/IosNotificationPlatform.h"
#include "net/notifications/ZubNotificationManager.h"
#include "platform/core/Build.h"

namespace quelt {

void NotificationsExtensions::StandardInitialize(ZubNotificationManager& manager,
                                                 const std::string& mobileUrl,
                                                 ZubNotificationServer::WwwMod mobileMod,
                                                 std::function<std::string()> desktopUrl) {
    // Order matters: a build with both flags set takes this branch, and the desktop platform is
    // reached only when neither is set.
    if (platform::ThisBuild.IsIphone)
        return manager.StartNotifications(std::make_shared<IosNotificationPlatform>());
    if (platform::ThisBuild.HasPushService)
        return manager.StartNotifications(std::make_shared<FirebaseNotificationPlatform>(
            std::make_shared<ZubNotificationServer>(mobileUrl, "android", std::move(mobileMod))));
    manager.StartNotifications(std::make_shared<DesktopNotificationPlatform>(std::move(desktopUrl)));
}

} // namespace quelt

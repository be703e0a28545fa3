#pragma once

#include "net/notifications/ZubNotificationServer.h"

namespace quelt::NotificationsExtensions {

// Starts the manager with the way that notifications take to the kind of device that this program was built
// for.
void StandardInitialize(ZubNotificationManager& manager, const std::string& mobileUrl,
                        ZubNotificationServer::WwwMod mobileMod, std::function<std::string()> desktopUrl);

} // namespace quelt::NotificationsExtensions

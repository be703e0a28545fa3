/*
 * Gives code that works through WwwCallSettings the notification server's address, read from the
 * client's configuration at each call instead of being stored here.
 */
#include "net/notifications/NotificationServerSettings.h"

#include "client/QueltClientConfig.h"

namespace quelt {

const zub::MemberTable NotificationServerSettings::Members{"NotificationServerSettings",
                                                           &WwwCallSettings::Members};

std::string NotificationServerSettings::GetServerUrl() const {
    return QueltClientConfig::NotificationServerUrl();
}

} // namespace quelt

#include "net/notifications/DefaultNotificationsFilter.h"

namespace quelt {

const zub::MemberTable DefaultNotificationsFilter::Members{"DefaultNotificationsFilter",
                                                           &ZubNotificationHandler::Members};

bool DefaultNotificationsFilter::ReceiveNotification(const ZubNotification&) {
    // A copy, since the action may set another one.
    if (const std::function<void()> action = onNotification_) action();
    return false;
}

} // namespace quelt

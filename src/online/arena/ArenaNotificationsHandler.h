#pragma once

#include "net/notifications/ZubNotificationHandler.h"

namespace quelt {

// Claims no notification, whatever its scene has wired: those after it hear everything. Nothing uses it
// today.
class ArenaNotificationsHandler : public ZubNotificationHandler {
public:
    static inline const zub::MemberTable Members{"ArenaNotificationsHandler",
                                                 &ZubNotificationHandler::Members};
    const zub::MemberTable& GetMembers() const override { return Members; }

    bool ReceiveNotification(const ZubNotification&) override { return false; }
};

} // namespace quelt

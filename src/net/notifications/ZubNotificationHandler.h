#pragma once

#include "net/notifications/ZubNotification.h"
#include "platform/core/scene/Component.h"

#include <functional>

namespace quelt {

// Is offered every notification that comes while its object is there, and every click on one. Handlers with a
// higher priority come first; one that answers true has claimed it, and those after it hear nothing.
//
//     <ZubNotificationHandler priority="0" onreceive="#Notifications.OnNotification"/>
class ZubNotificationHandler : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using Handler = std::function<bool(const ZubNotification&)>;

    // Only what scene data has wired counts. That claims the notification, unless it clears the flag below.
    NotificationEvent OnReceive;
    NotificationEvent OnClick;
    bool ReceiveHandled = false;
    bool ClickHandled = false;
    int priority = 0;

    // When set, these decide, and the events are not raised.
    Handler ReceiveHandler;
    Handler ClickHandler;

    virtual bool ReceiveNotification(const ZubNotification& notification);
    virtual bool ClickNotification(const ZubNotification& notification);
};

} // namespace quelt

/*
 * Lets an object claim notifications and clicks, either in code or through events wired in scene
 * data. Both public methods pass their own handler, event and flag to one shared function, whose
 * answer tells the manager whether to stop.
 */
#include "net/notifications/ZubNotificationHandler.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"

namespace quelt {

namespace {

using zub::Field;

const zub::Member members[] = {Field<&ZubNotificationHandler::OnReceive>("OnReceive"),
                               Field<&ZubNotificationHandler::OnClick>("OnClick"),
                               Field<&ZubNotificationHandler::ReceiveHandled>("ReceiveHandled"),
                               Field<&ZubNotificationHandler::ClickHandled>("ClickHandled"),
                               Field<&ZubNotificationHandler::priority>("priority")};

// A handler set in code wins outright, and its answer is final. An event without wiring claims
// nothing, so the notification moves on.
bool offer(const ZubNotification& notification, const ZubNotificationHandler::Handler& handler,
           const NotificationEvent& event, bool& isHandled) {
    if (handler) return handler(notification);
    if (event.WiredCount() == 0) return false;
    // Set before raising, so that a wired listener can clear the flag to decline; setting it
    // afterwards would overwrite that answer.
    isHandled = true;
    event.Raise(notification);
    return isHandled;
}

} // namespace

const zub::MemberTable ZubNotificationHandler::Members{"ZubNotificationHandler", &Component::Members,
                                                       members};

bool ZubNotificationHandler::ReceiveNotification(const ZubNotification& notification) {
    return offer(notification, ReceiveHandler, OnReceive, ReceiveHandled);
}

bool ZubNotificationHandler::ClickNotification(const ZubNotification& notification) {
    return offer(notification, ClickHandler, OnClick, ClickHandled);
}

} // namespace quelt

/*
 * Runs the notification platform and distributes what it receives. StartNotifications starts the
 * platform and then its main loop, while Login and Logout wait for that start in routines of their
 * own. Received notifications and clicks are offered to the handlers in order of priority until
 * one claims them.
 */
#include "net/notifications/ZubNotificationManager.h"

#include "foundation/Logging.h"
#include "net/notifications/ZubNotificationHandler.h"
#include "platform/core/PlatformServices.h"
#include "platform/core/scene/SceneManager.h"

#include <algorithm>

using platform::Handle;

namespace quelt {

namespace {

using Offer = bool (ZubNotificationHandler::*)(const ZubNotification&);

// Handlers are looked up anew each time, so those of scenes loaded since then take part.
// Priorities 0, 5, 0 are asked as 5, 0, 0, the equal ones in the order they were found.
void offerToHandlers(const ZubNotification& notification, Offer offer) {
    std::vector<Handle<ZubNotificationHandler>> handlers = platform::FindAll<ZubNotificationHandler>();
    std::stable_sort(handlers.begin(), handlers.end(),
                     [](const auto& a, const auto& b) { return a->priority > b->priority; });
    // An earlier handler may destroy a later one's object, so each handle is tested just before
    // its call.
    for (const Handle<ZubNotificationHandler>& handler : handlers)
        if (handler && ((*handler).*offer)(notification)) return;
}

} // namespace

const zub::MemberTable ZubNotificationManager::Members{"ZubNotificationManager", &Component::Members};

void ZubNotificationManager::StartNotifications(std::shared_ptr<INotificationPlatform> platform) {
    platform_ = std::move(platform);
    StartRoutine(StartUp(platform_));
}

zub::Routine ZubNotificationManager::StartUp(std::shared_ptr<INotificationPlatform> platform) {
    // Logins and logouts requested from here on wait for the new platform. If its start throws,
    // the flag stays false and they go on waiting.
    isStarted_ = false;
    zub::Routine start = platform->Start(this);
    co_await start;
    isStarted_ = true;
    StartRoutine(Run(platform, &INotificationPlatform::MainLoop));
}

// Keeps the platform for as long as its routine runs.
zub::Routine ZubNotificationManager::Run(std::shared_ptr<INotificationPlatform> platform,
                                         PlatformRoutine routine) {
    zub::Routine run = ((*platform).*routine)();
    co_await run;
}

// Looks once a second, so a request may run up to about a second after the start. platform_ is
// read only after the wait, so the request goes to the platform that is current by then.
zub::Routine ZubNotificationManager::RunWhenStarted(PlatformRoutine routine) {
    while (!isStarted_) co_await zub::Seconds(1);
    zub::Routine run = Run(platform_, routine);
    co_await run;
}

void ZubNotificationManager::Login() {
    StartRoutine(RunWhenStarted(&INotificationPlatform::Login));
}

void ZubNotificationManager::Logout() {
    StartRoutine(RunWhenStarted(&INotificationPlatform::Logout));
}

void ZubNotificationManager::ReceiveNotification(const ZubNotification& notification) {
    // The badge comes before the check for text, so a notification without a message can still
    // change the number.
    if (notification.badgeNumber >= 0) SetBadgeNumber(notification.badgeNumber);
    if (notification.message.empty())
        return zub::ZubLogger::Log("[ReceiveNotification] message is empty - skipping it");
    offerToHandlers(notification, &ZubNotificationHandler::ReceiveNotification);
}

void ZubNotificationManager::ClickNotification(const ZubNotification& notification) {
    offerToHandlers(notification, &ZubNotificationHandler::ClickNotification);
}

void ZubNotificationManager::SetBadgeNumber(int number) {
    // Numbers below 1 are passed on as -1. A notification with badge 0 thus removes the number,
    // one with 3 shows 3, and one with -1 never gets here from ReceiveNotification.
    platform::PlatformServices::Push().SetBadge(number < 1 ? -1 : number);
}

} // namespace quelt

#pragma once

#include "net/notifications/INotificationPlatform.h"
#include "net/notifications/ZubNotification.h"
#include "platform/core/scene/Component.h"

#include <memory>

namespace quelt {

// Receives notifications and hands each to the ZubNotificationHandlers of the loaded scenes.
class ZubNotificationManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Another platform takes the place of this one; the loop of the earlier one goes on beside its own.
    void StartNotifications(std::shared_ptr<INotificationPlatform> platform);
    bool IsStarted() const { return isStarted_; }

    // Both wait until the platform has started.
    void Login();
    void Logout();

    // For whoever has received a notification, or wants the game to behave as if.
    void ReceiveNotification(const ZubNotification& notification);
    void ClickNotification(const ZubNotification& notification);

    // The number on the game's icon; below 1 there is none.
    static void SetBadgeNumber(int number);

private:
    using PlatformRoutine = zub::Routine (INotificationPlatform::*)();

    zub::Routine StartUp(std::shared_ptr<INotificationPlatform> platform);
    static zub::Routine Run(std::shared_ptr<INotificationPlatform> platform, PlatformRoutine routine);
    zub::Routine RunWhenStarted(PlatformRoutine routine);

    std::shared_ptr<INotificationPlatform> platform_;
    bool isStarted_ = false;
};

} // namespace quelt

#pragma once

#include "client/SessionListener.h"
#include "client/WwwCallSettings.h"
#include "net/notifications/ZubNotification.h"
#include "platform/core/scene/Component.h"
#include "uikit/anim/ZubAnimHelper.h"

#include <memory>
#include <string>
#include <string_view>

namespace quelt {

class ZubNotificationManager;

// Receives notifications while the player is signed in, and shows alerts. It stands among the objects that
// survive scene changes, so any screen can tell the player something in passing:
//
//     QueltNotificationsManager::Tell("Exported to clipboard");
class QueltNotificationsManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ZubNotificationManager> zubNotificationManager;
    // Where phones are registered.
    std::shared_ptr<WwwCallSettings> wwwCallSettings;
    std::string endpointMobile;
    // Where desktops listen.
    std::shared_ptr<WwwCallSettings> websocketSettings;
    std::string endpointStandalone;
    std::string channelStandalone;
    std::string devChannelStandalone;
    // A ZubNotificationAlert, and what alerts are placed under.
    platform::Handle<platform::Object> notifyPrefab;
    platform::Handle<platform::Object> canvas;
    // Alerts follow each other here. A queue of their own, so that no game waits for them.
    ZubAnimHelper animController;

    // Shows an alert where there is a manager. It takes the place of the one told before, which may no longer
    // be true.
    static void Tell(std::string message);
    // Takes away the alerts of a game or draft to which the player has come.
    static void Forget(int gameId);

    void StartReceive();
    void StopReceive();
    // Shows an alert, unless the notification wants none.
    void OnNotification(const ZubNotification& notification);
    // For handlers that claim clicks and lead nowhere.
    void Click(const ZubNotification&) {}

protected:
    void OnStart() override;

private:
    std::string DesktopUrl() const;
    platform::Handle<platform::Object> QueueAlert(const ZubNotification& notification);

    platform::Handle<platform::Object> told_;
    bool isInitialized_ = false;
    SessionListener session_;
};

} // namespace quelt

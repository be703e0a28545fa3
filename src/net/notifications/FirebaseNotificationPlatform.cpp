/*
 * Registers the device's push token with the notification server and polls the push service for
 * messages. Start fetches the token that Login and Logout send, and stores the manager to which
 * MainLoop delivers.
 */
#include "net/notifications/FirebaseNotificationPlatform.h"

#include "foundation/Logging.h"
#include "foundation/Prefs.h"
#include "net/notifications/ZubNotificationManager.h"
#include "platform/core/PlatformServices.h"

using platform::PlatformServices;
using platform::PushService;
using zub::ZubLogger;

namespace quelt {

namespace {

// The token that the server was last told, on phones of every kind.
zub::PrefString registeredToken("ios.devicetoken");

void deliver(ZubNotificationManager& manager, const PushService::Message& message) {
    // Whatever one message throws is logged here; otherwise it would end MainLoop for the messages
    // after it.
    try {
        manager.ReceiveNotification(ZubNotification::From(message.Text, message.Extra));
    } catch (...) {
        ZubLogger::LogException(std::current_exception());
    }
}

} // namespace

zub::Routine FirebaseNotificationPlatform::Start(platform::Handle<ZubNotificationManager> manager) {
    manager_ = manager;
    // The comma operator stores the token first and then tests it, once a second until there is
    // one.
    while (deviceToken_ = PlatformServices::Push().DeviceToken(), deviceToken_.empty())
        co_await zub::Seconds(1);
    ZubLogger::Log("The push service has given a device token");
}

zub::Routine FirebaseNotificationPlatform::Login() {
    zub::Routine request = server_->Login(registeredToken.StringValue().value_or(""), deviceToken_);
    co_await request;
    // Stored only after the request has ended; if it were stored earlier and the request failed,
    // the next login could no longer name the old token.
    registeredToken.SetStringValue(deviceToken_);
}

zub::Routine FirebaseNotificationPlatform::Logout() {
    return server_->Logout(deviceToken_);
}

zub::Routine FirebaseNotificationPlatform::MainLoop() {
    while (true) {
        const std::optional<PushService::Message> message = PlatformServices::Push().TakeMessage();
        if (message) deliver(*manager_, *message);
        // Three waiting messages go out in three successive frames; with none waiting it looks
        // again after half a second.
        co_await (message ? zub::NextFrame() : zub::Seconds(0.5));
    }
}

} // namespace quelt

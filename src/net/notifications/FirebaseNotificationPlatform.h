#pragma once

#include "net/notifications/INotificationPlatform.h"

#include <memory>
#include <string>

namespace quelt {

// The push service of the device. The notification server is told which device the player uses.
class FirebaseNotificationPlatform : public INotificationPlatform {
public:
    explicit FirebaseNotificationPlatform(std::shared_ptr<INotificationServer> server)
        : server_(std::move(server)) {}

    // Empty until the service has given one. Never log it.
    const std::string& DeviceToken() const { return deviceToken_; }

    zub::Routine Start(platform::Handle<ZubNotificationManager> manager) override;
    zub::Routine Login() override;
    zub::Routine Logout() override;
    // One message a frame.
    zub::Routine MainLoop() override;

private:
    platform::Handle<ZubNotificationManager> manager_;
    std::shared_ptr<INotificationServer> server_;
    std::string deviceToken_;
};

} // namespace quelt

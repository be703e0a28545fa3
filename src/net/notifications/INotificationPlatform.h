#pragma once

#include "foundation/Routine.h"
#include "platform/core/scene/Handle.h"

#include <string>

namespace quelt {

class ZubNotificationManager;

// The way that notifications take to this device. All of it runs on the manager, which keeps the platform as
// long as a routine of its runs.
class INotificationPlatform {
public:
    virtual ~INotificationPlatform() = default;
    // The others are called only when this has ended.
    virtual zub::Routine Start(platform::Handle<ZubNotificationManager> manager) = 0;
    // From now on notifications for the player who is signed in are wanted.
    virtual zub::Routine Login() = 0;
    virtual zub::Routine Logout() = 0;
    virtual zub::Routine MainLoop() = 0;
};

// Where devices are registered for push messages.
class INotificationServer {
public:
    virtual ~INotificationServer() = default;
    virtual zub::Routine Login(std::string oldToken, std::string newToken) = 0;
    virtual zub::Routine Logout(std::string deviceToken) = 0;
};

} // namespace quelt

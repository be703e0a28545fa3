#pragma once

#include "foundation/Errors.h"
#include "net/notifications/INotificationPlatform.h"

namespace quelt {

// There are no notifications on iPhones yet: everything fails, so the manager never starts and logins wait.
class IosNotificationPlatform : public INotificationPlatform {
public:
    zub::Routine Start(platform::Handle<ZubNotificationManager>) override { return Fail(); }
    zub::Routine Login() override { return Fail(); }
    zub::Routine Logout() override { return Fail(); }
    zub::Routine MainLoop() override { return Fail(); }

private:
    static zub::Routine Fail() { throw zub::NotImplementedError("There are no notifications on iPhones"); }
};

} // namespace quelt

#pragma once

#include "net/notifications/INotificationPlatform.h"
#include "platform/core/WebRequest.h"

#include <functional>
#include <string>

namespace quelt {

// Registers devices at the notification server. Failures are only logged.
class ZubNotificationServer : public INotificationServer {
public:
    // Adds to a request what the server wants to see, such as who the player is.
    using WwwMod = std::function<void(platform::WebRequest&)>;

    // The platform is "ios" or "android".
    ZubNotificationServer(std::string url, std::string submitPlatform, WwwMod wwwMod)
        : url_(std::move(url)), submitPlatform_(std::move(submitPlatform)), wwwMod_(std::move(wwwMod)) {}

    zub::Routine Login(std::string oldToken, std::string newToken) override;
    zub::Routine Logout(std::string deviceToken) override;

private:
    std::shared_ptr<platform::WebExchange> Send(const std::string& oldToken,
                                                const std::string& newToken) const;

    std::string url_;
    std::string submitPlatform_;
    WwwMod wwwMod_;
};

} // namespace quelt

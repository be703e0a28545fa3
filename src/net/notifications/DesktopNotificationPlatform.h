#pragma once

#include "net/notifications/INotificationPlatform.h"

#include <functional>
#include <memory>
#include <string>

namespace quelt {

class WebsocketReader;

// Desktops listen to a websocket of the notification server while somebody is signed in.
class DesktopNotificationPlatform : public INotificationPlatform {
public:
    // The function tells the address at each login.
    explicit DesktopNotificationPlatform(std::function<std::string()> urlGen) : urlGen_(std::move(urlGen)) {}
    ~DesktopNotificationPlatform() override;

    zub::Routine Start(platform::Handle<ZubNotificationManager> manager) override;
    zub::Routine Login() override;
    zub::Routine Logout() override;
    zub::Routine MainLoop() override;

private:
    void OnWsMessage(const std::string& text);
    void Close();

    platform::Handle<ZubNotificationManager> manager_;
    std::function<std::string()> urlGen_;
    std::shared_ptr<WebsocketReader> socket_;
};

} // namespace quelt

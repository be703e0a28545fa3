/*
 * Tells the server which device token to use for notifications. Login and Logout both send the
 * same form and differ only in the tokens; they wait for the reply and log its error text without
 * acting on it.
 */
#include "net/notifications/ZubNotificationServer.h"

#include "foundation/Logging.h"
#include "net/www/ZubNetworkRequest.h"

#include <fmt/format.h>

using zub::ZubLogger;

namespace quelt {

std::shared_ptr<platform::WebExchange> ZubNotificationServer::Send(const std::string& oldToken,
                                                                   const std::string& newToken) const {
    const ZubNetworkRequest::Pairs form{
        {"olddevicetoken", oldToken}, {"newdevicetoken", newToken}, {"deviceplatform", submitPlatform_}};
    platform::WebRequest request = ZubNetworkRequest::FormPost(url_, {}, form).ToOrvelWebRequest();
    request.Timeout = 10;
    // The caller's hook comes last, so it sees the finished request and may change it, the timeout
    // included.
    if (wwwMod_) wwwMod_(request);
    return request.Send();
}

zub::Routine ZubNotificationServer::Login(std::string oldToken, std::string newToken) {
    // Held in a local so that the exchange is still there when its reply is read after the wait.
    const std::shared_ptr<platform::WebExchange> exchange = Send(oldToken, newToken);
    co_await exchange;
    ZubLogger::Log("Device registered " + exchange->Reply().Error);
}

zub::Routine ZubNotificationServer::Logout(std::string deviceToken) {
    // An empty new token marks the removal: token "abc" is sent as the old one, with nothing to
    // replace it.
    const std::shared_ptr<platform::WebExchange> exchange = Send(deviceToken, "");
    co_await exchange;
    ZubLogger::Log(
        fmt::format("Device unregistered {} {}", exchange->Reply().Error, exchange->Reply().Status));
}

} // namespace quelt

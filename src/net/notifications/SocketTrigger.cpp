/*
 * Runs a caller's action whenever a message arrives on a channel for the signed-in player. The
 * message text is ignored; its arrival is the whole signal.
 */
#include "net/notifications/SocketTrigger.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "net/rtnet/WebsocketReader.h"

#include <fmt/format.h>

namespace quelt {

const zub::MemberTable SocketTrigger::Members{"SocketTrigger", &Component::Members};

void SocketTrigger::Init(const std::string& channel, std::function<void()> action) {
    const platform::Handle<LoginInfo> session = LoginInfo::Instance();
    const std::string server = QueltClientConfig::NotificationServerUrl();
    // Init does not follow the session, so a call made while signed out has no later effect and
    // must be repeated after sign-in.
    if (!LoginInfo::IsSignedIn() || server.empty()) return;
    // In the development environment the channel "trade" becomes "tradedev"; otherwise it stays
    // "trade".
    const std::string_view kind = QueltClientConfig::IsDevEnvironment.Value() ? "dev" : "";
    RtWebSocket::Connect(
        *this, fmt::format("{}/listen?channel={}{}&userid={}", server, channel, kind, session->UserId()),
        [action = std::move(action)](const std::string&) { action(); }, 15);
}

} // namespace quelt

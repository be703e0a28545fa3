/*
 * Receives notifications over a websocket that Login opens and Logout closes. Login asks for the
 * address anew and connects; each text goes through OnWsMessage to parse, and a well-formed one on
 * to the manager. Start must come first, as it stores the manager that Login dereferences.
 */
#include "net/notifications/DesktopNotificationPlatform.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "net/notifications/ZubNotificationManager.h"
#include "net/rtnet/WebsocketReader.h"
#include "net/www/ServerReply.h"

namespace quelt {

namespace {

constexpr double pingSeconds = 15;

std::optional<ZubNotification> parse(const std::string& text) {
    const nlohmann::ordered_json json = ServerReply(text).Json;
    if (!json.is_object()) return std::nullopt;
    const auto message = json.find("message");
    const auto extra = json.find("extra");
    // An extra of null counts as absent; one of any other type than string spoils the message.
    const bool hasExtra = extra != json.end() && !extra->is_null();
    if (message == json.end() || !message->is_string() || (hasExtra && !extra->is_string()))
        return std::nullopt;
    try {
        return ZubNotification::From(*message, hasExtra ? extra->get<std::string>() : "");
    } catch (const zub::FormatError&) {
        return std::nullopt;
    }
}

} // namespace

DesktopNotificationPlatform::~DesktopNotificationPlatform() {
    Close();
}

zub::Routine DesktopNotificationPlatform::Start(platform::Handle<ZubNotificationManager> manager) {
    manager_ = manager;
    co_return;
}

zub::Routine DesktopNotificationPlatform::Login() {
    // A second Login replaces the old connection instead of adding one.
    Close();
    socket_ = RtWebSocket::Connect(
        *manager_, urlGen_(), [this](const std::string& text) { OnWsMessage(text); }, pingSeconds);
    co_return;
}

zub::Routine DesktopNotificationPlatform::Logout() {
    Close();
    co_return;
}

// Ends at once, since messages arrive through the socket's callback.
zub::Routine DesktopNotificationPlatform::MainLoop() {
    co_return;
}

void DesktopNotificationPlatform::OnWsMessage(const std::string& text) {
    if (const std::optional<ZubNotification> notification = parse(text))
        manager_->ReceiveNotification(*notification);
    else
        zub::ZubLogger::LogWarning("This is no notification");
}

void DesktopNotificationPlatform::Close() {
    // socket_ is emptied before Dispose, so a further Close finds nothing to dispose of.
    if (socket_) std::exchange(socket_, {})->Dispose();
}

} // namespace quelt

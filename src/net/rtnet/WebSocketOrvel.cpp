#include "net/rtnet/WebSocketOrvel.h"

#include "foundation/Clock.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"

namespace quelt {

namespace {

const zub::Member members[] = {zub::Field<&WebSocketOrvel::pingTimeDelta>("pingTimeDelta")};

} // namespace

const zub::MemberTable WebSocketOrvel::Members{"WebSocketOrvel", &Component::Members, members};

void WebSocketOrvel::Connect(const std::string& url, bool mayReconnect) {
    _url = url;
    allowReconnects = mayReconnect;
    Disconnect();
    events_.Clear();
    zub::ZubLogger::Log(Owner().Name() + "connect to " + url.substr(0, url.find('?')));

    const auto add = events_.Entry();
    client_ = std::make_unique<platform::WebSocket>(
        url,
        platform::WebSocketEvents{
            .Opened = [this, add] { add([this] { OnOpen(); }, 0); },
            .Received =
                [this, add](const std::string& text) {
                    add(
                        [=, this] {
                            zub::ZubLogger::Log("[OnWsMessage]");
                            onMessageEvent(*this, {text, text});
                        },
                        text.size() + 1);
                },
            .Failed =
                [this, add](const std::string& error) {
                    add(
                        [=, this] {
                            zub::ZubLogger::LogWarning("[OnWsError] " + error);
                            onErrorEvent(*this, {std::make_exception_ptr(zub::Error(error)), error});
                        },
                        0);
                },
            .Closed = [this, add](
                          const platform::WebSocketClose& close) { add([=, this] { OnClose(close); }, 0); }});
    client_->Connect();
}

void WebSocketOrvel::Reconnect() {
    zub::ZubLogger::Log("[Reconnect]");
    Connect(_url, true);
}

void WebSocketOrvel::Send(const std::string& text) {
    if (client_) client_->Send(text);
}

void WebSocketOrvel::Disconnect() {
    client_.reset();
    Cancel<&WebSocketOrvel::Reconnect>();
}

void WebSocketOrvel::OnFrame() {
    const double now = zub::Clock::Current().Time();
    if (client_ && client_->IsAlive() && now >= nextPingTime_) {
        nextPingTime_ = now + pingTimeDelta;
        client_->Ping();
    }
    events_.RunNext();
}

void WebSocketOrvel::OnOpen() {
    zub::ZubLogger::Log("[OnWsOpen]");
    mConnectCount = 0;
    onOpenEvent(*this);
}

void WebSocketOrvel::OnClose(const platform::WebSocketClose& close) {
    zub::ZubLogger::Log("[OnWsClose] " + close.Reason);
    Disconnect();
    onCloseEvent(*this, {close.Code, close.Reason, close.WasClean});
    // A listener may have connected already.
    if (!allowReconnects || client_) return;
    ++mConnectCount;
    Schedule<&WebSocketOrvel::Reconnect>(mConnectCount * mConnectCount);
}

} // namespace quelt

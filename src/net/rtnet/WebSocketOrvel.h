#pragma once

#include "foundation/Signal.h"
#include "net/rtnet/SocketEvents.h"
#include "platform/core/scene/Component.h"
#include "platform/core/WebSocket.h"

namespace quelt {

struct MessageEventArgs {
    std::string Data;
    // The same as it came; texts and bytes are both strings here.
    std::string RawData;
};

struct ErrorEventArgs {
    std::exception_ptr Exception;
    std::string Message;
};

struct CloseEventArgs {
    std::uint16_t Code = 0;
    std::string Reason;
    bool WasClean = false;
};

// A websocket as a component, for scenes that want one. It tells everything on the main thread, one event a
// frame, and connects again after 1, 4, 9, 16... seconds when the connection is lost.
class WebSocketOrvel : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    virtual void Connect(const std::string& url, bool allowReconnects);
    // Does nothing while there is no connection.
    virtual void Send(const std::string& text);

    // Seconds between two pings.
    int pingTimeDelta = 2;
    bool allowReconnects = false;
    zub::Signal<WebSocketOrvel&> onOpenEvent;
    zub::Signal<WebSocketOrvel&, const MessageEventArgs&> onMessageEvent;
    zub::Signal<WebSocketOrvel&, const ErrorEventArgs&> onErrorEvent;
    zub::Signal<WebSocketOrvel&, const CloseEventArgs&> onCloseEvent;

protected:
    void OnFrame() override;
    void OnDisabled() override { Disconnect(); }
    void OnQuit() override { Disconnect(); }

private:
    void Reconnect();
    void Disconnect();
    void OnOpen();
    void OnClose(const platform::WebSocketClose& close);

    std::string _url;
    std::unique_ptr<platform::WebSocket> client_;
    SocketEvents events_;
    double nextPingTime_ = 0;
    // Since the last connection that came about.
    int mConnectCount = 0;
};

} // namespace quelt

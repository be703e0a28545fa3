#pragma once

#include "foundation/Routine.h"
#include "net/rtnet/SocketEvents.h"
#include "platform/core/WebSocket.h"

namespace quelt {

// Listens to one of the server's push channels: hands over each text that arrives, on the main thread and at
// most one a frame, pings the server, and connects again 5 s after every close. It belongs to the owner that
// it was made for, and closes together with it.
class WebsocketReader {
public:
    using Observer = std::function<void(const std::string& message)>;

    // See RtWebSocket::Connect.
    WebsocketReader(std::string url, Observer observer, double pingEvery);
    // Closes the channel for good. Nothing is delivered any more.
    void Dispose();

private:
    friend struct RtWebSocket;
    static zub::Routine Run(std::shared_ptr<WebsocketReader> reader);

    void Connect();
    void OnOpen();
    void OnMessage(const std::string& message);
    void OnClose();
    void StopPing() { NextPingTime = -1; }
    void ResetNextPing();
    bool IsNeedsPing() const;

    // Both are empty once it is disposed.
    std::string url_;
    std::unique_ptr<platform::WebSocket> client_;
    Observer observer_;
    SocketEvents events_;
    double pingEvery_;
    // Negative while no ping is due.
    double NextPingTime = -1;
    // The same for the next connection.
    double nextConnectTime_ = -1;
    // Since it was connected last.
    int tries_ = 0;
};

struct RtWebSocket {
    // Opens the channel at that address, which may hold the player's token and is never logged whole. What
    // the observer throws is logged. Keep the result only to close the channel before its owner goes.
    static std::shared_ptr<WebsocketReader> Connect(zub::RoutineOwner& owner, std::string url,
                                                    WebsocketReader::Observer observer, double pingTime);
};

} // namespace quelt

#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace platform {

// Why a websocket was closed.
struct WebSocketClose {
    // 1006 when the connection broke or never came about.
    std::uint16_t Code = 1006;
    std::string Reason;
    // Both sides said goodbye.
    bool WasClean = false;
};

// What a websocket tells. Everything is called on the socket's own thread, one after the other. Closed comes
// last and exactly once for each Connect(), also after a connect that failed.
struct WebSocketEvents {
    std::function<void()> Opened;
    // What this throws ends the connection: the listener can take no more.
    std::function<void(const std::string& message)> Received;
    std::function<void(const std::string& error)> Failed;
    std::function<void(const WebSocketClose& close)> Closed;
};

// A connection over which a server sends messages at any time, at a "ws:" or "wss:" address. Certificates are
// verified. Every operation returns at once and may come from any thread.
class WebSocket {
public:
    WebSocket(std::string url, WebSocketEvents events);
    // Closes the connection; a call that is running may still end, and nothing more is called.
    ~WebSocket();
    WebSocket(const WebSocket&) = delete;

    // For one connection; for the next one make a new websocket.
    void Connect();
    void Close(std::uint16_t code = 1000, std::string reason = {});
    // Does nothing while there is no connection.
    void Send(std::string text);
    void Ping();
    bool IsAlive() const;

private:
    struct Connection;
    std::shared_ptr<Connection> connection_;
};

} // namespace platform

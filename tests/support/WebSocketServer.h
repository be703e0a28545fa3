#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

// One frame of a websocket, with the kinds that the protocol numbers.
struct SocketFrame {
    enum Kind { Drop = -1, Text = 1, Close = 8, Ping = 9, Pong = 10 };
    Kind What = Text;
    std::string Payload = {};
};

// A real websocket server on this machine's loopback, for the length of a test. It serves one connection
// after the other; the handler turns each frame that comes in into the frames that go back.
class WebSocketServer {
public:
    using Handler = std::function<std::vector<SocketFrame>(const SocketFrame&)>;

    explicit WebSocketServer(Handler handler, bool isSecure = false);
    ~WebSocketServer();
    const std::string& Url() const { return url_; }
    // What a client must trust to talk to a secure one.
    std::string CertificateText() const;

private:
    struct Server;
    std::unique_ptr<Server> server_;
    std::string url_;
};

// The payload of a closing frame.
std::string ClosePayload(int code, const std::string& reason);

#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

// What a server in a test was asked. Header names are in lower case.
struct ServedRequest {
    std::string Method;
    std::string Target;
    std::multimap<std::string, std::string> Headers;
    std::string Body;
};

struct ServedReply {
    int Status = 200;
    std::string Body;
    std::multimap<std::string, std::string> Headers = {};
};

// A real web server on this machine's loopback, for the length of a test. The handler runs on its threads.
class WebServer {
public:
    using Handler = std::function<ServedReply(const ServedRequest&)>;
    enum class Kind { Plain, Tls };

    // With TLS it shows a certificate that nobody has signed.
    explicit WebServer(Handler handler, Kind kind = Kind::Plain);
    ~WebServer();
    // "http://127.0.0.1:12345", without a stroke at the end.
    const std::string& Url() const { return url_; }
    int Port() const { return port_; }

private:
    struct Server;
    std::unique_ptr<Server> server_;
    std::string url_;
    int port_ = 0;
};

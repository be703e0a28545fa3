/*
 * Runs an HTTP or HTTPS server on a thread of its own and passes each GET or POST to the test's
 * handler. The constructor returns once the server runs, and the destructor stops it before
 * joining the thread.
 */
#include "support/WebServer.h"

#include "support/Certificate.h"

#include <httplib.h>
#include <thread>

struct WebServer::Server {
    Certificate Shown;
    std::unique_ptr<httplib::Server> Http;
    std::thread Listener;
};

WebServer::WebServer(Handler handler, Kind kind) : server_(std::make_unique<Server>()) {
    if (kind == Kind::Tls)
        server_->Http = std::make_unique<httplib::SSLServer>(server_->Shown.Signed, server_->Shown.Key);
    else
        server_->Http = std::make_unique<httplib::Server>();
    httplib::Server& http = *server_->Http;
    const auto serve = [handler](const httplib::Request& request, httplib::Response& response) {
        ServedRequest asked{request.method, request.target, {}, request.body};
        for (const auto& [name, value] : request.headers) {
            std::string lower = name;
            // tolower is undefined for negative values, which a plain char can have.
            for (char& c : lower) c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
            asked.Headers.emplace(lower, value);
        }
        const ServedReply reply = handler(asked);
        response.status = reply.Status;
        // A name may occur more than once, as with several cookies.
        for (const auto& [name, value] : reply.Headers) response.headers.emplace(name, value);
        response.body = reply.Body;
    };
    // Otherwise the end of a test waits for connections that the client keeps for later.
    http.set_keep_alive_max_count(1);
    http.Get(".*", serve);
    http.Post(".*", serve);
    // Binding comes before the thread starts, so that the port is known for the address.
    port_ = http.bind_to_any_port("127.0.0.1");
    url_ = std::string(kind == Kind::Tls ? "https" : "http") + "://127.0.0.1:" + std::to_string(port_);
    // Listening blocks until stop is called, hence the thread.
    server_->Listener = std::thread([&http] { http.listen_after_bind(); });
    while (!http.is_running()) std::this_thread::yield();
}

WebServer::~WebServer() {
    server_->Http->stop();
    server_->Listener.join();
}

#pragma once

#include "platform/core/Pump.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace platform {

struct ServerRequest {
    std::string Method;
    std::string Path;
    std::string Body;
};

// The answer to one request. It stays open until it is closed, and takes lines from any thread.
class ServerAnswer {
public:
    ServerAnswer();
    ~ServerAnswer();
    // 200 unless set. Goes out with the first line; later changes no longer reach the client.
    void SetStatus(int status);
    void WriteLine(std::string_view line);
    void Close();
    // False once it is closed or the client has gone.
    bool IsOpen() const;

private:
    friend class DeveloperServer;
    struct State;
    std::shared_ptr<State> state_;
};

// A small web server inside developer builds, by which tests and tools drive the running game. Only programs
// on this machine reach it, and no web page does. Pump() hands its requests to the resources, in order of
// arrival.
class DeveloperServer {
public:
    using Resource = std::function<void(const ServerRequest& request, std::shared_ptr<ServerAnswer> answer)>;

    DeveloperServer();
    // Closes all open answers.
    ~DeveloperServer();
    DeveloperServer(const DeveloperServer&) = delete;

    // Answers requests for exactly this path.
    void AddResource(std::string path, Resource resource);
    // False, with a line in the log, when the port is taken. Port 0 takes any free one.
    bool Start(int port = 8079);
    int Port() const { return port_; }

private:
    struct Server;
    void answer(const ServerRequest& request, const std::shared_ptr<ServerAnswer>& answer) const;

    std::map<std::string, Resource> resources_;
    std::unique_ptr<Server> server_;
    int port_ = 0;
};

} // namespace platform

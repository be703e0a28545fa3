#include "platform/core/DeveloperServer.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"

#include <condition_variable>
#include <httplib.h>
#include <mutex>
#include <thread>

namespace platform {

namespace {

constexpr std::size_t maxBody = 1 << 20;
// An open answer keeps a thread.
constexpr std::size_t threads = 16;

} // namespace

struct ServerAnswer::State {
    std::mutex Guard;
    std::condition_variable Changed;
    int Status = 200;
    std::string Unsent;
    bool IsOpen = true;

    // Waits for something to send and takes it. Empty when the answer is closed.
    std::string Take() {
        std::unique_lock lock(Guard);
        Changed.wait(lock, [this] { return !Unsent.empty() || !IsOpen; });
        return std::exchange(Unsent, {});
    }
    void Close() {
        {
            std::lock_guard lock(Guard);
            IsOpen = false;
        }
        Changed.notify_all();
    }
};

ServerAnswer::ServerAnswer() : state_(std::make_shared<State>()) {}
ServerAnswer::~ServerAnswer() {
    Close();
}
void ServerAnswer::Close() {
    state_->Close();
}

void ServerAnswer::SetStatus(int status) {
    std::lock_guard lock(state_->Guard);
    state_->Status = status;
}

void ServerAnswer::WriteLine(std::string_view line) {
    {
        std::lock_guard lock(state_->Guard);
        if (!state_->IsOpen) return;
        state_->Unsent.append(line) += '\n';
    }
    state_->Changed.notify_all();
}

bool ServerAnswer::IsOpen() const {
    std::lock_guard lock(state_->Guard);
    return state_->IsOpen;
}

struct DeveloperServer::Server {
    httplib::Server Http;
    std::thread Listener;
    // Shared with the requests that wait for the main thread; empty once the server has gone.
    std::shared_ptr<DeveloperServer*> Owner;
    std::mutex Guard;
    std::vector<std::weak_ptr<ServerAnswer::State>> Answers;
    bool IsStopping = false;

    void Handle(const httplib::Request& request, httplib::Response& response);
    bool Keep(const std::shared_ptr<ServerAnswer::State>& answer) {
        std::lock_guard lock(Guard);
        std::erase_if(Answers, [](const auto& known) { return known.expired(); });
        Answers.push_back(answer);
        return !IsStopping;
    }
};

void DeveloperServer::Server::Handle(const httplib::Request& request, httplib::Response& response) {
    // Browsers name the page that a request comes from; other programs do not.
    if (request.has_header("Origin")) {
        response.status = 403;
        return;
    }
    auto answer = std::make_shared<ServerAnswer>();
    const std::shared_ptr<ServerAnswer::State> state = answer->state_;
    if (!Keep(state)) return;
    PostToMainThread([owner = Owner, answer = std::move(answer),
                      asked = ServerRequest{request.method, request.path, request.body}] {
        if (*owner) (*owner)->answer(asked, answer);
    });
    auto first = std::make_shared<std::string>(state->Take());
    {
        std::lock_guard lock(state->Guard);
        response.status = state->Status;
    }
    response.set_chunked_content_provider(
        "text/plain; charset=utf-8",
        [=](std::size_t, httplib::DataSink& sink) {
            const std::string lines = first->empty() ? state->Take() : std::exchange(*first, {});
            if (!lines.empty()) return sink.write(lines.data(), lines.size());
            sink.done();
            return true;
        },
        // Comes however the answer ends: a client that has gone early is not even offered the first line.
        [state](bool) { state->Close(); });
}

DeveloperServer::DeveloperServer() : server_(std::make_unique<Server>()) {
    server_->Owner = std::make_shared<DeveloperServer*>(this);
    httplib::Server& http = server_->Http;
    http.new_task_queue = [] { return new httplib::ThreadPool(threads); };
    http.set_payload_max_length(maxBody);
    http.set_keep_alive_max_count(1);
    // Otherwise several programs would share the port, and each get some of the requests.
    http.set_socket_options([](socket_t socket) {
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    const auto handle = [server = server_.get()](const httplib::Request& request,
                                                 httplib::Response& response) {
        server->Handle(request, response);
    };
    http.Get(".*", handle);
    http.Post(".*", handle);
}

DeveloperServer::~DeveloperServer() {
    *server_->Owner = nullptr;
    {
        std::lock_guard lock(server_->Guard);
        server_->IsStopping = true;
        for (const auto& answer : server_->Answers)
            if (const auto open = answer.lock()) open->Close();
    }
    server_->Http.stop();
    if (server_->Listener.joinable()) server_->Listener.join();
}

void DeveloperServer::AddResource(std::string path, Resource resource) {
    resources_[std::move(path)] = std::move(resource);
}

bool DeveloperServer::Start(int port) {
    httplib::Server& http = server_->Http;
    const bool isBound =
        port == 0 ? (port = http.bind_to_any_port("127.0.0.1")) > 0 : http.bind_to_port("127.0.0.1", port);
    if (!isBound) {
        zub::ZubLogger::LogError("The developer server cannot listen on port " + std::to_string(port));
        return false;
    }
    port_ = port;
    server_->Listener = std::thread([&http] { http.listen_after_bind(); });
    // Until then a stop would go unheard.
    while (!http.is_running()) std::this_thread::yield();
    return true;
}

void DeveloperServer::answer(const ServerRequest& request,
                             const std::shared_ptr<ServerAnswer>& answer) const {
    const auto resource = resources_.find(request.Path);
    if (resource == resources_.end()) {
        answer->SetStatus(404);
        answer->WriteLine(request.Path + " not found.");
        answer->Close();
        return;
    }
    try {
        resource->second(request, answer);
    } catch (...) {
        answer->SetStatus(500);
        answer->WriteLine(zub::MessageOf(std::current_exception()));
        answer->Close();
    }
}

} // namespace platform

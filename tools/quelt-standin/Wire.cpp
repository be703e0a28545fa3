#include "Wire.h"

#include "foundation/Logging.h"
#include "foundation/Text.h"

// Boost 1.74 needs it and does not include it.
#include <utility>

#include <boost/asio/co_spawn.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/thread_pool.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <deque>
#include <future>
#include <thread>

namespace standin {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using Tcp = asio::ip::tcp;
using WebRequest = http::request<http::string_body>;

namespace {

// Clients run on this machine, and need but a moment to send a request or to read its answer. One that does
// not shall not keep its connection for ever: there are only so many.
constexpr auto patience = std::chrono::seconds(30);

struct Channel {
    explicit Channel(beast::tcp_stream stream) : Socket(std::move(stream)) {}

    websocket::stream<beast::tcp_stream> Socket;
    std::deque<std::string> Outgoing;
};

using ChannelPtr = std::shared_ptr<Channel>;

Request requestOf(const WebRequest& message) {
    Request request;
    request.Method = std::string(message.method_string());
    request.Target = std::string(message.target());
    request.Body = message.body();
    request.IsWebSocket = websocket::is_upgrade(message);
    for (const auto& field : message)
        request.Headers.emplace(zub::ToLower({field.name_string().data(), field.name_string().size()}),
                                std::string(field.value()));
    return request;
}

asio::awaitable<void> sendAll(ChannelPtr channel) {
    while (!channel->Outgoing.empty()) {
        const auto text = asio::buffer(channel->Outgoing.front());
        co_await channel->Socket.async_write(text, asio::use_awaitable);
        channel->Outgoing.pop_front();
    }
}

// A client that hangs up ends its conversation with an error, which is nobody's concern.
void ignore(std::exception_ptr) {}

} // namespace

struct Wire::Network {
    asio::io_context Context{1};
    Tcp::acceptor Door;
    std::uint64_t LargestBody;
    Events Listener;
    std::map<ChannelId, ChannelPtr> Channels;
    ChannelId LastChannel = 0;
    std::thread Thread;
    asio::thread_pool Workers{2};
    // How much goes on there, and who waits for its end.
    int WorkApart = 0;
    std::vector<std::function<void()>> Patient;

    Network(int port, std::uint64_t largestBody, Events events)
        : Door(Context, {asio::ip::address_v4::loopback(), static_cast<unsigned short>(port)}),
          LargestBody(largestBody), Listener(std::move(events)) {}
    ~Network() {
        Context.stop();
        if (Thread.joinable()) Thread.join();
        Workers.stop();
        Workers.join();
    }

    asio::awaitable<void> Welcome();
    asio::awaitable<void> Converse(Tcp::socket socket);
    asio::awaitable<void> Listen(ChannelPtr channel, WebRequest greeting);
    asio::awaitable<void> Wait(double seconds);
    void Work(const std::function<void()>& work);
};

asio::awaitable<void> Wire::Network::Welcome() {
    while (true) {
        boost::system::error_code error;
        Tcp::socket socket = co_await Door.async_accept(asio::redirect_error(asio::use_awaitable, error));
        if (error) // such as too many connections
            co_await Wait(0.1);
        else
            asio::co_spawn(Context, Converse(std::move(socket)), &ignore);
    }
}

asio::awaitable<void> Wire::Network::Wait(double seconds) {
    asio::steady_timer timer(Context, std::chrono::microseconds(std::int64_t(seconds * 1e6)));
    co_await timer.async_wait(asio::use_awaitable);
}

// Nobody waits for an answer here, and what goes wrong for one player must not end the server for all.
void Wire::Network::Work(const std::function<void()>& work) {
    try {
        work();
    } catch (const std::exception& error) {
        zub::ZubLogger::LogError(std::string("The server has left something undone: ") + error.what());
    }
    Listener.Worked();
}

// One request for each connection: clients send again by themselves when one that they had used before drops.
asio::awaitable<void> Wire::Network::Converse(Tcp::socket socket) {
    beast::tcp_stream stream(std::move(socket));
    beast::flat_buffer buffer;
    http::request_parser<http::string_body> parser;
    parser.body_limit(LargestBody);
    stream.expires_after(patience);
    co_await http::async_read_header(stream, buffer, parser, asio::use_awaitable);
    if (beast::iequals(parser.get()[http::field::expect], "100-continue")) {
        http::response<http::empty_body> proceed(http::status::continue_, 11);
        co_await http::async_write(stream, proceed, asio::use_awaitable);
    }
    stream.expires_after(patience);
    co_await http::async_read(stream, buffer, parser, asio::use_awaitable);
    stream.expires_never();

    const Request request = requestOf(parser.get());
    const Answer answer = Listener.Asked(request);
    if (answer.Delay > 0) co_await Wait(answer.Delay);
    if (answer.How == Answer::Way::Dropped) co_return;
    if (answer.How == Answer::Way::Withheld) {
        // Until the client gives up.
        co_await stream.async_read_some(buffer.prepare(1), asio::use_awaitable);
        co_return;
    }
    if (request.IsWebSocket && answer.What.Status == Reply::SocketOpens) {
        co_await Listen(std::make_shared<Channel>(std::move(stream)), parser.release());
        co_return;
    }
    http::response<http::string_body> response;
    response.result(static_cast<unsigned>(answer.What.Status));
    response.set(http::field::content_type, answer.What.Type);
    response.body() = answer.What.Body;
    response.keep_alive(false);
    response.prepare_payload();
    stream.expires_after(patience);
    co_await http::async_write(stream, response, asio::use_awaitable);
    stream.socket().shutdown(Tcp::socket::shutdown_send);
}

asio::awaitable<void> Wire::Network::Listen(ChannelPtr channel, WebRequest greeting) {
    channel->Socket.read_message_max(LargestBody);
    co_await channel->Socket.async_accept(greeting, asio::use_awaitable);
    const ChannelId id = ++LastChannel;
    Channels.emplace(id, channel);
    Listener.Opened(id, requestOf(greeting));
    try {
        // Clients only listen; reading answers their pings.
        for (beast::flat_buffer buffer;; buffer.clear())
            co_await channel->Socket.async_read(buffer, asio::use_awaitable);
    } catch (const beast::system_error&) {
    }
    Channels.erase(id);
    Listener.Closed(id);
}

Wire::Wire(int port, std::uint64_t largestBody, Events events)
    : network_(std::make_unique<Network>(port, largestBody, std::move(events))) {}
Wire::~Wire() = default;

void Wire::Start() {
    asio::co_spawn(network_->Context, network_->Welcome(), &ignore);
    network_->Thread = std::thread([network = network_.get()] { network->Context.run(); });
}

int Wire::Port() const {
    return network_->Door.local_endpoint().port();
}

void Wire::Do(const std::function<void()>& work) {
    std::packaged_task<void()> task([&] {
        work();
        network_->Listener.Worked();
    });
    std::future<void> end = task.get_future();
    asio::dispatch(network_->Context, [&] {
        if (network_->WorkApart)
            network_->Patient.push_back([&] { task(); });
        else
            task();
    });
    end.get();
}

void Wire::After(double seconds, std::function<void()> work) {
    asio::co_spawn(network_->Context, network_->Wait(seconds),
                   [this, work](std::exception_ptr) { network_->Work(work); });
}

void Wire::Apart(std::function<std::function<void()>()> work) {
    ++network_->WorkApart;
    asio::post(network_->Workers, [this, work = std::move(work)] {
        asio::post(network_->Context, [this, finish = work()] {
            network_->Work(finish);
            if (--network_->WorkApart == 0)
                for (const auto& waiting : std::exchange(network_->Patient, {})) waiting();
        });
    });
}

void Wire::Send(ChannelId id, std::string text) {
    const auto found = network_->Channels.find(id);
    if (found == network_->Channels.end()) return;
    const ChannelPtr& channel = found->second;
    channel->Outgoing.push_back(std::move(text));
    if (channel->Outgoing.size() == 1) asio::co_spawn(network_->Context, sendAll(channel), &ignore);
}

void Wire::Cut(ChannelId id) {
    const auto found = network_->Channels.find(id);
    if (found != network_->Channels.end()) beast::get_lowest_layer(found->second->Socket).close();
}

} // namespace standin

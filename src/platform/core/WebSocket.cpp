/*
 * Runs each websocket connection on a detached thread of its own with a Boost.Asio context.
 * Connect starts Connection::Run, which spawns Converse to resolve, connect, shake hands and then
 * read messages until something fails. Send, Ping and Close from outside are posted to that
 * context, so the stream is used by one thread only. When the context stops, Run reports Closed
 * and LetGo clears up what is still pending. Listeners are called on the connection's thread, not
 * on the main thread.
 */
#include "platform/core/WebSocket.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"

// Boost 1.74 needs it and does not include it.
#include <utility>

#include <algorithm>
#include <atomic>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <deque>
#include <openssl/crypto.h>
#include <optional>
#include <thread>
#include <variant>

namespace platform {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using Tcp = asio::ip::tcp;
using ErrorCode = beast::error_code;
using PlainStream = websocket::stream<beast::tcp_stream>;
using SecureStream = websocket::stream<beast::ssl_stream<beast::tcp_stream>>;

namespace {

constexpr auto connectTime = std::chrono::seconds(30);
constexpr auto silenceTime = std::chrono::seconds(60);
constexpr auto goodbyeTime = std::chrono::seconds(5);
// Whoever sends more means no good.
constexpr std::size_t longestMessage = 2'000'000;

struct Address {
    bool IsSecure = false;
    std::string Host;
    std::string Port;
    // With the query.
    std::string Target;
};

std::optional<Address> parseAddress(const std::string& url) {
    Address address;
    std::string_view rest = url;
    if (rest.starts_with("wss://"))
        address.IsSecure = true;
    else if (!rest.starts_with("ws://"))
        return std::nullopt;
    rest.remove_prefix(address.IsSecure ? 6 : 5);
    const std::size_t end = std::min(rest.find_first_of("/?"), rest.size());
    std::string_view server = rest.substr(0, end);
    address.Target = rest.substr(end);
    if (!address.Target.starts_with('/')) address.Target.insert(0, 1, '/');
    // The target goes into the first line of the handshake, where a blank or line break would end
    // it early.
    if (address.Target.find_first_of(" \r\n") != std::string::npos) return std::nullopt;

    // The colons inside an IPv6 address are skipped: in "[::1]:81" the search starts at the ']',
    // which leaves port "81" and host "::1".
    const std::size_t colon = server.find(':', server.starts_with('[') ? server.find(']') : 0);
    address.Port = colon < server.size() ? server.substr(colon + 1) : address.IsSecure ? "443" : "80";
    server = server.substr(0, colon);
    if (server.starts_with('[') && server.ends_with(']')) server = server.substr(1, server.size() - 2);
    address.Host = server;
    if (address.Host.empty()) return std::nullopt;
    return address;
}

} // namespace

// One connection with its thread. The thread owns it, so that the websocket may go at any time. All members
// but the flags belong to that thread; calls from outside are posted to it.
struct WebSocket::Connection {
    // Url and Events are set before the thread starts and only read from then on.
    std::string Url;
    WebSocketEvents Events;
    // Declared before the stream and the timer, which use it and so must be destroyed first.
    asio::io_context Context{1};
    asio::ssl::context Security{asio::ssl::context::tls_client};
    // Empty until Run has read the address; after that it must not be replaced, as Converse holds
    // a reference into it.
    std::variant<std::monostate, PlainStream, SecureStream> Stream;
    // The front is the message being written. A deque leaves it in place while others are added
    // behind it.
    std::deque<std::string> Outgoing;
    // A server that never answers our goodbye, and may go on talking, is left at its end.
    asio::steady_timer Goodbye{Context};
    WebSocketClose End;
    bool IsPinging = false;
    // Set by our own goodbye, not by one from the other side.
    bool IsClosing = false;
    std::atomic<bool> IsStarted = false;
    std::atomic<bool> IsOpen = false;
    // Once set, Tell calls no listener any more.
    std::atomic<bool> IsSilent = false;

    void Run();
    void LetGo();
    template <class Socket>
    asio::awaitable<void> Converse(Socket& socket, Address address);
    template <class Socket>
    asio::awaitable<void> SendAll(Socket& socket);
    void NoteEnd(ErrorCode error, const websocket::close_reason& reason);
    void Close(std::uint16_t code, const std::string& reason);

    // Does work on the connection's thread with its stream, if there is one.
    template <class Work>
    void Post(Work work) {
        // At most one of the two fits. Without a stream the work is dropped.
        asio::post(Context, [this, work = std::move(work)] {
            if (auto* plain = std::get_if<PlainStream>(&Stream)) work(*this, *plain);
            if (auto* secure = std::get_if<SecureStream>(&Stream)) work(*this, *secure);
        });
    }
    // False when the listener has thrown.
    template <class... Arguments>
    bool Tell(const std::function<void(Arguments...)>& event,
              const std::type_identity_t<Arguments>&... arguments) {
        if (!event || IsSilent) return true;
        try {
            event(arguments...);
            return true;
        } catch (...) {
            zub::ZubLogger::LogException(std::current_exception());
            return false;
        }
    }
};

// The body of the thread. It returns after the context has stopped, whatever the cause, and
// reports Closed in each case, after Failed if there was an error to tell.
void WebSocket::Connection::Run() {
    const auto finish = [this](std::exception_ptr error) {
        // The answer to our own goodbye is still to come, and ends it all.
        if (IsClosing) return;
        // An orderly goodbye from the other side also reaches this place as an exception, but is
        // no failure.
        if (error && !End.WasClean) Tell(Events.Failed, zub::MessageOf(error));
        // Whatever else was started for this connection ends with it.
        Context.stop();
    };
    try {
        const std::optional<Address> address = parseAddress(Url);
        if (!address) throw std::runtime_error("The address is no websocket address");
        if (address->IsSecure) {
            Security.set_default_verify_paths();
            Security.set_verify_mode(asio::ssl::verify_peer);
            auto& socket = Stream.emplace<SecureStream>(Context, Security);
            asio::co_spawn(Context, Converse(socket, *address), finish);
        } else
            asio::co_spawn(Context, Converse(Stream.emplace<PlainStream>(Context), *address), finish);
        Context.run();
    } catch (...) {
        // An unusable address or a failed setup is reported in the same way as a broken
        // connection.
        finish(std::current_exception());
    }
    // Cleared before Closed is told, so that a listener that asks IsAlive() gets false. LetGo
    // follows last, as it silences all events.
    IsOpen = false;
    Tell(Events.Closed, End);
    LetGo();
}

// Work that waits for another of its kind holds itself: it has to fail before it gives back what it has.
void WebSocket::Connection::LetGo() {
    IsSilent = true;
    Goodbye.cancel();
    // Closing the socket makes pending reads and writes complete with an error.
    if (auto* plain = std::get_if<PlainStream>(&Stream)) beast::get_lowest_layer(*plain).close();
    if (auto* secure = std::get_if<SecureStream>(&Stream)) beast::get_lowest_layer(*secure).close();
    // Runs the handlers of the cancelled work until none is ready. Some of them stop the context
    // again, hence the restart in every round.
    do
        Context.restart();
    while (Context.poll() > 0);
}

// Takes the address by value, so that the coroutine has its own copy across its waits. It ends by
// exception alone, which goes to `finish` in Run.
template <class Socket>
asio::awaitable<void> WebSocket::Connection::Converse(Socket& socket, Address address) {
    auto& tcp = beast::get_lowest_layer(socket);
    Tcp::resolver resolver(Context);
    const auto endpoints = co_await resolver.async_resolve(address.Host, address.Port, asio::use_awaitable);
    // One limit for connecting and the TLS handshake together; it starts after the name has been
    // resolved.
    tcp.expires_after(connectTime);
    co_await tcp.async_connect(endpoints, asio::use_awaitable);
    if constexpr (std::is_same_v<Socket, SecureStream>) {
        auto& secure = socket.next_layer();
        // Must be set before the handshake, which does the checking: a valid certificate for
        // another host is refused as well.
        secure.set_verify_callback(asio::ssl::host_name_verification(address.Host));
        // Names the host in the handshake, so that a server with several certificates can pick the
        // right one.
        SSL_set_tlsext_host_name(secure.native_handle(), address.Host.c_str());
        co_await secure.async_handshake(asio::ssl::stream_base::client, asio::use_awaitable);
    }
    // The websocket stream keeps its own time from here on, and the two timers must not work
    // against each other.
    tcp.expires_never();
    // A silent server is asked for a sign of life, and given up when none comes.
    socket.set_option(websocket::stream_base::timeout{connectTime, silenceTime, true});
    socket.read_message_max(longestMessage);
    const std::string host = address.Host + ":" + address.Port;
    co_await socket.async_handshake(host, address.Target, asio::use_awaitable);
    // Set before Opened is told, so that the listener already finds the connection alive.
    IsOpen = true;
    Tell(Events.Opened);

    beast::flat_buffer buffer;
    while (true) {
        try {
            co_await socket.async_read(buffer, asio::use_awaitable);
        } catch (const beast::system_error& error) {
            // The close code and reason are noted here, before the exception ends the coroutine
            // and Run reports Closed.
            NoteEnd(error.code(), socket.reason());
            throw;
        }
        const std::string message = beast::buffers_to_string(buffer.data());
        buffer.consume(buffer.size());
        // A listener that throws ends the connection, unlike one that throws on Opened, which is
        // merely logged.
        if (!Tell(Events.Received, message)) throw std::runtime_error("Nobody takes the messages");
    }
}

// Beast reports `closed` once the other side has said goodbye; anything else, such as a lost line,
// leaves WasClean false and code and reason as they were.
void WebSocket::Connection::NoteEnd(ErrorCode error, const websocket::close_reason& reason) {
    IsOpen = false;
    End.WasClean = error == websocket::error::closed;
    if (!End.WasClean) return;
    // 1005: the other side gave no code.
    End.Code = reason.code == websocket::close_code::none ? 1005 : reason.code;
    End.Reason.assign(reason.reason.data(), reason.reason.size());
}

// Writes the queue one message at a time, as the stream allows a single write at once. Messages
// added during a wait are taken in the same loop.
template <class Socket>
asio::awaitable<void> WebSocket::Connection::SendAll(Socket& socket) {
    while (!Outgoing.empty()) {
        const auto text = asio::buffer(Outgoing.front());
        co_await socket.async_write(text, asio::use_awaitable);
        // Removed after the write, as the buffer points into it, and because Send reads a queue
        // that is not empty as a sign that this loop is running.
        Outgoing.pop_front();
    }
}

// Says goodbye in order. Of several calls the first one counts.
void WebSocket::Connection::Close(std::uint16_t code, const std::string& reason) {
    Post([=](Connection& self, auto& socket) {
        if (std::exchange(self.IsClosing, true)) return;
        // Before the handshake is through, or after the other side has ended it, there is nobody
        // to say goodbye to, so the context stops at once.
        if (!self.IsOpen.exchange(false)) return self.Context.stop();
        self.Goodbye.expires_after(goodbyeTime);
        // After 5 seconds without an answer the connection ends, and End is not marked clean here.
        self.Goodbye.async_wait([&self](ErrorCode) { self.Context.stop(); });
        const websocket::close_reason goodbye(websocket::close_code(code), reason);
        socket.async_close(goodbye, [&self, code, reason](ErrorCode error) {
            // An answered goodbye ends clean, with the code and reason that we gave.
            if (!error) self.End = {code, reason, true};
            self.Context.stop();
        });
    });
}

WebSocket::WebSocket(std::string url, WebSocketEvents events) : connection_(std::make_shared<Connection>()) {
    connection_->Url = std::move(url);
    connection_->Events = std::move(events);
}

// Silenced first, so that no further listener call starts, not even for the Closed that follows.
// The connection lives on in its thread until the goodbye is done.
WebSocket::~WebSocket() {
    connection_->IsSilent = true;
    Close();
}

// Works once per object; later calls do nothing, even after the connection has ended.
void WebSocket::Connect() {
    if (connection_->IsStarted.exchange(true)) return;
    // The libraries must not tidy up at exit while this thread still uses them.
    OPENSSL_init_crypto(OPENSSL_INIT_NO_ATEXIT, nullptr);
    // The thread's copy of the pointer keeps the connection alive when the websocket is destroyed.
    std::thread([connection = connection_] { connection->Run(); }).detach();
}

void WebSocket::Close(std::uint16_t code, std::string reason) {
    // A call before Connect() has no effect and does not stop a later Connect().
    if (connection_->IsStarted) connection_->Close(code, reason);
}

// Returns at once. Text that reaches the connection's thread while it is not open is dropped
// without notice.
void WebSocket::Send(std::string text) {
    connection_->Post([text = std::move(text)](Connection& self, auto& socket) {
        if (!self.IsOpen) return;
        self.Outgoing.push_back(text);
        // "a" sent to an empty queue starts SendAll; "b" sent meanwhile makes the size 2 and is
        // left to that loop.
        if (self.Outgoing.size() > 1) return;
        // Errors are ignored here, since the end of the connection is reported from the reading
        // side.
        asio::co_spawn(self.Context, self.SendAll(socket), [](std::exception_ptr) {});
    });
}

void WebSocket::Ping() {
    connection_->Post([](Connection& self, auto& socket) {
        // The stream allows one ping at a time, so a call during another is skipped.
        if (!self.IsOpen || self.IsPinging) return;
        self.IsPinging = true;
        socket.async_ping({}, [&self](ErrorCode) { self.IsPinging = false; });
    });
}

// Reads an atomic flag, so the answer may be outdated by the time the caller uses it.
bool WebSocket::IsAlive() const {
    return connection_->IsOpen;
}

} // namespace platform

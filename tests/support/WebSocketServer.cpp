/*
 * Speaks just enough of the WebSocket protocol to test a client, with or without TLS. One thread
 * accepts connections and serves them one after another: handshake first, then each frame goes to
 * the test's handler, and the replies are written in order. The constructor finishes all setup
 * before it starts that thread, and the destructor wakes it from whatever call it waits in.
 */
#include "support/WebSocketServer.h"

#include "support/Certificate.h"

#include <arpa/inet.h>
#include <atomic>
#include <csignal>
#include <netinet/in.h>
#include <openssl/evp.h>
#include <openssl/sha.h>
#include <optional>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace {

// A connection with or without TLS. Reading gives nothing once the other side has gone.
struct Stream {
    int Socket;
    SSL* Secure = nullptr;

    // Owns both the socket and the TLS session; without TLS the pointer is null, which SSL_free
    // accepts.
    ~Stream() {
        SSL_free(Secure);
        close(Socket);
    }
    // Gives exactly that many bytes or nothing. One call may deliver fewer, hence the loop. Size 0
    // returns an empty text without touching the connection, as an empty frame needs.
    std::optional<std::string> Read(std::size_t size) const {
        std::string bytes(size, '\0');
        for (std::size_t done = 0; done < size;) {
            const auto count = Secure ? SSL_read(Secure, &bytes[done], static_cast<int>(size - done))
                                      : recv(Socket, &bytes[done], size - done, 0);
            if (count <= 0) return std::nullopt;
            done += static_cast<std::size_t>(count);
        }
        return bytes;
    }
    void Write(const std::string& bytes) const {
        if (Secure)
            SSL_write(Secure, bytes.data(), static_cast<int>(bytes.size()));
        else
            send(Socket, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    }
};

bool shakeHands(const Stream& stream) {
    std::string request;
    // Reads byte by byte to stop right after the blank line; anything read beyond it would be
    // missing from the first frame.
    while (!request.ends_with("\r\n\r\n")) {
        const auto next = stream.Read(1);
        if (!next) return false;
        request += *next;
    }
    const std::string header = "Sec-WebSocket-Key: ";
    const std::size_t start = request.find(header) + header.size();
    // The protocol has the server append this fixed text to the client's key and return the hash
    // in Base64, which shows the client that it was understood.
    const std::string key =
        request.substr(start, request.find('\r', start) - start) + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
    unsigned char digest[SHA_DIGEST_LENGTH], accept[64];
    SHA1(reinterpret_cast<const unsigned char*>(key.data()), key.size(), digest);
    // The 20 bytes of the digest become 28 characters. The closing zero that is written too is not
    // counted in the size.
    const int size = EVP_EncodeBlock(accept, digest, sizeof digest);
    stream.Write("HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: "
                 "Upgrade\r\nSec-WebSocket-Accept: " +
                 std::string(reinterpret_cast<char*>(accept), static_cast<std::size_t>(size)) + "\r\n\r\n");
    return true;
}

std::string sizeAsBytes(std::size_t size) {
    if (size < 126) return {static_cast<char>(size)};
    std::string bytes(1, 127);
    // High byte first: 70000 is sent as 127 and then 0 0 0 0 0 1 17 112.
    for (int shift = 56; shift >= 0; shift -= 8) bytes += static_cast<char>(size >> shift);
    return bytes;
}

// Frames that tests receive are short: one length byte is enough.
std::optional<SocketFrame> readFrame(const Stream& stream) {
    // Two bytes of header and the four bytes of the mask, which frames from a client must carry.
    const auto head = stream.Read(6);
    if (!head) return std::nullopt;
    // The top bit only says that the payload is masked and is not part of the length.
    auto payload = stream.Read((*head)[1] & 0x7f);
    if (!payload) return std::nullopt;
    // The mask repeats every four bytes: payload byte 5 is combined with head byte 3.
    for (std::size_t i = 0; i < payload->size(); ++i) (*payload)[i] ^= (*head)[2 + i % 4];
    // The low four bits are the kind of the frame.
    return SocketFrame{SocketFrame::Kind((*head)[0] & 15), *payload};
}

} // namespace

struct WebSocketServer::Server {
    Handler Answer;
    Certificate Shown;
    SSL_CTX* Security = nullptr;
    int Listening = -1;
    // Written by the serving thread and read by the destructor on another.
    std::atomic<int> Connected = -1;
    std::thread Thread;

    void Run() {
        while (true) {
            const int socket = accept(Listening, nullptr, nullptr);
            // Accepting fails once the destructor has shut the listening socket down, and that
            // ends the thread.
            if (socket < 0) return;
            Stream stream{socket};
            Connected = socket;
            if (Security) {
                stream.Secure = SSL_new(Security);
                SSL_set_fd(stream.Secure, socket);
                if (SSL_accept(stream.Secure) <= 0) continue;
            }
            if (shakeHands(stream)) Serve(stream);
            // Comes before the end of the loop body, where the stream closes the socket and its
            // number becomes free for reuse.
            Connected = -1;
        }
    }
    // Goes on until the client is gone or the handler asks for a drop, which ends the connection
    // without a closing frame and skips the replies after it. An empty answer sends nothing.
    void Serve(const Stream& stream) const {
        while (const auto frame = readFrame(stream))
            for (const SocketFrame& reply : Answer(*frame)) {
                if (reply.What == SocketFrame::Drop) return;
                // 0x80 marks a frame as complete, so kind 1 gives 0x81. Frames from a server carry
                // no mask.
                stream.Write(static_cast<char>(0x80 | reply.What) + sizeAsBytes(reply.Payload.size()) +
                             reply.Payload);
            }
    }
};

WebSocketServer::WebSocketServer(Handler handler, bool isSecure) : server_(std::make_unique<Server>()) {
    // SSL_write has no counterpart to MSG_NOSIGNAL, so writing to a client that has left would end
    // the program. This holds for the whole process.
    std::signal(SIGPIPE, SIG_IGN);
    server_->Answer = std::move(handler);
    if (isSecure) {
        server_->Security = SSL_CTX_new(TLS_server_method());
        SSL_CTX_use_certificate(server_->Security, server_->Shown.Signed);
        SSL_CTX_use_PrivateKey(server_->Security, server_->Shown.Key);
    }
    server_->Listening = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    bind(server_->Listening, reinterpret_cast<sockaddr*>(&address), size);
    listen(server_->Listening, 5);
    // The port was left at 0, so the system picks a free one, and only this call tells which.
    // Clients can connect already, as the socket is listening.
    getsockname(server_->Listening, reinterpret_cast<sockaddr*>(&address), &size);
    url_ = std::string(isSecure ? "wss" : "ws") + "://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
    server_->Thread = std::thread([this] { server_->Run(); });
}

WebSocketServer::~WebSocketServer() {
    // Order matters: the first call ends a waiting accept, the second a read from a client that is
    // still connected. The sockets and the TLS settings are released only after the join, when the
    // thread no longer uses them.
    shutdown(server_->Listening, SHUT_RDWR);
    if (const int socket = server_->Connected; socket >= 0) shutdown(socket, SHUT_RDWR);
    server_->Thread.join();
    close(server_->Listening);
    SSL_CTX_free(server_->Security);
}

std::string WebSocketServer::CertificateText() const {
    return server_->Shown.Text();
}

std::string ClosePayload(int code, const std::string& reason) {
    // The code takes two bytes, high byte first: 1000 becomes 3 and 232.
    return std::string{static_cast<char>(code >> 8), static_cast<char>(code)} + reason;
}

#pragma once

#include "foundation/AesUtils.h"
#include "platform/core/WebRequest.h"
#include "platform/core/WebSocket.h"
#include "quelt-standin/StandIn.h"
#include "support/PumpUntil.h"

#include <gmock/gmock.h>
#include <mutex>
#include <nlohmann/json.hpp>

using Json = nlohmann::json;

inline const zub::Aes128Key key(11, 22, 33, 44);

// A player, or with an empty name somebody unknown, who calls the server.
class Caller {
public:
    Caller(const StandIn& server, const std::string& name)
        : server_(server), token_(name.empty() ? "" : server.TokenOf(name)) {}

    platform::WebReply Get(const std::string& address) { return Call({"get", server_.Url() + address}, {}); }
    platform::WebReply Post(const std::string& address, const std::string& body) {
        return Call({"post", server_.Url() + address}, body);
    }
    std::string Listen(const std::string& channel) const {
        return server_.SocketUrl() + "/listen?channel=" + channel + "&token=" + token_;
    }

private:
    platform::WebReply Call(platform::WebRequest request, std::optional<std::string> body) {
        request.SetHeader("Auth", token_);
        request.Body = std::move(body);
        request.Timeout = 1;
        const auto exchange = request.Send();
        EXPECT_TRUE(PumpUntil([&] { return exchange->IsDone(); }));
        return exchange->Reply();
    }

    const StandIn& server_;
    std::string token_;
};

// What arrives in one websocket.
class Listener {
public:
    explicit Listener(const std::string& url)
        : socket_(url, {.Received =
                            [this](const std::string& text) {
                                const std::lock_guard guard(lock_);
                                received_.push_back(text);
                            },
                        .Closed = [this](const platform::WebSocketClose&) { isClosed_ = true; }}) {
        socket_.Connect();
        EXPECT_TRUE(PumpUntil([&] { return socket_.IsAlive() || isClosed_; }));
    }
    ~Listener() {
        socket_.Close();
        EXPECT_TRUE(PumpUntil([&] { return isClosed_.load(); }));
    }
    bool IsClosed() const { return isClosed_; }
    std::vector<std::string> Received() const {
        const std::lock_guard guard(lock_);
        return received_;
    }
    // Waits for so many.
    std::vector<std::string> Received(std::size_t count) const {
        EXPECT_TRUE(PumpUntil([&] { return Received().size() >= count; }));
        return Received();
    }

private:
    mutable std::mutex lock_;
    std::vector<std::string> received_;
    std::atomic<bool> isClosed_ = false;
    platform::WebSocket socket_;
};

inline Json decrypted(const std::string& text, int game) {
    return Json::parse(zub::AesUtils::DecodeAes128String(text, key.Salt(game)));
}

inline Json dataOf(const platform::WebReply& reply, int game) {
    return decrypted(Json::parse(reply.Body).at("data"), game);
}

inline std::string moveBody(int game, int order, const std::string& type, const Json& move) {
    const Json data = {{"RowVersion", std::to_string(order)},
                       {"MoveType", type},
                       {"ClientData", Json::object()},
                       {"MoveData", move}};
    const std::string text = zub::AesUtils::EncodeAesString(key.Salt(game), data.dump()).ToString();
    return Json{{"gameid", game}, {"data", text}}.dump();
}

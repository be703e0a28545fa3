#pragma once

#include "cards/Deck.h"
#include "cards/XmlLoaders.h"
#include "engine/Scenario.h"
#include "foundation/AesUtils.h"
#include "platform/core/WebRequest.h"
#include "platform/core/WebSocket.h"
#include "quelt-standin/StandIn.h"
#include "support/PumpUntil.h"

#include <gmock/gmock.h>
#include <mutex>
#include <nlohmann/json.hpp>

using Json = nlohmann::json;

// Reading and writing both go through Salt, so a text can only be read with the number of the game
// it was written for.
inline const zub::Aes128Key key(11, 22, 33, 44);

// A player, or with an empty name somebody unknown, who calls the server.
class Caller {
public:
    // The socket address is set in the body because a constructor that delegates may not
    // initialize members itself. The other constructor leaves it empty, so Listen needs a caller
    // made from a server.
    Caller(const StandIn& server, const std::string& name)
        : Caller(server.Url(), name.empty() ? "" : server.TokenOf(name)) {
        socketUrl_ = server.SocketUrl();
    }
    Caller(std::string url, std::string token) : url_(std::move(url)), token_(std::move(token)) {}

    platform::WebReply Get(const std::string& address) { return Call({"get", url_ + address}, {}); }
    platform::WebReply Post(const std::string& address, const std::string& body) {
        return Call({"post", url_ + address}, body);
    }
    std::string Listen(const std::string& channel) const {
        return socketUrl_ + "/listen?channel=" + channel + "&token=" + token_;
    }

    // Seconds until an answer that does not come is given up.
    int Patience = 20;

private:
    // Get passes no body at all, while Post passes one even when its text is empty.
    platform::WebReply Call(platform::WebRequest request, std::optional<std::string> body) {
        request.SetHeader("Auth", token_);
        request.Body = std::move(body);
        request.Timeout = Patience;
        const auto exchange = request.Send();
        // ASSERT cannot be used in a function that returns a value, so a missing answer marks the
        // test as failed and the reply is read all the same.
        EXPECT_TRUE(PumpUntil([&] { return exchange->IsDone(); }));
        return exchange->Reply();
    }

    std::string url_, socketUrl_, token_;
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
        // A refused connection ends the wait too; whoever expects one asks IsClosed afterwards.
        EXPECT_TRUE(PumpUntil([&] { return socket_.IsAlive() || isClosed_; }));
    }
    ~Listener() {
        socket_.Close();
        // The callbacks write into this object, so it has to stay until the socket has reported
        // its end.
        EXPECT_TRUE(PumpUntil([&] { return isClosed_.load(); }));
    }
    bool IsClosed() const { return isClosed_; }
    std::vector<std::string> Received() const {
        const std::lock_guard guard(lock_);
        return received_;
    }
    // Waits for so many.
    std::vector<std::string> Received(std::size_t count) const {
        // Each look takes the lock only for a moment, so messages can come in between. The result
        // may hold more than was asked for.
        EXPECT_TRUE(PumpUntil([&] { return Received().size() >= count; }));
        return Received();
    }

private:
    mutable std::mutex lock_;
    std::vector<std::string> received_;
    std::atomic<bool> isClosed_ = false;
    // Declared last, the socket is built after the members its callbacks use and destroyed before
    // them.
    platform::WebSocket socket_;
};

inline Json decrypted(const std::string& text, int game) {
    return Json::parse(zub::AesUtils::DecodeAes128String(text, key.Salt(game)));
}

inline Json dataOf(const platform::WebReply& reply, int game) {
    return decrypted(Json::parse(reply.Body).at("data"), game);
}

// The counterpart of dataOf. The number of the game stays readable outside the encrypted part,
// since the salt depends on it.
inline std::string moveBody(int game, int order, const std::string& type, const Json& move) {
    const Json data = {{"RowVersion", std::to_string(order)},
                       {"MoveType", type},
                       {"ClientData", Json::object()},
                       {"MoveData", move}};
    const std::string text = zub::AesUtils::EncodeAesString(key.Salt(game), data.dump()).ToString();
    return Json{{"gameid", game}, {"data", text}}.dump();
}

// The game as clients rebuild it from its record.
inline QueltServerCore::GameContext begin(const Json& game, QueltServerCore::GameType type) {
    using namespace QueltServerCore;
    // The cards are loaded at the first call and shared by all later ones.
    static const CardLibrary library(std::make_shared<OrvelXmlLoader>());
    Scenario start{.Seed = game.at("gameseed"), .GameType = type};
    for (const std::string player : {"player1", "player2"})
        start.Players.push_back(
            {.Name = game.at(player + "name"),
             .First = start.Players.empty(),
             .Deck = std::make_shared<const DeckOptions>(game.at(player + "startingdeck").dump())});
    return start.Begun(library);
}

inline std::string outcomeOf(const QueltServerCore::GameState& state) {
    // Players are counted from 0 inside the game and from 1 in these words: a winner with id 0
    // gives "win1", and an acting player with id 1 gives "nextplayer2".
    return state.GameEnded() ? "win" + std::to_string(state.WinnerId() + 1)
                             : "nextplayer" + std::to_string(state.ActingPlayer().PlayerId() + 1);
}

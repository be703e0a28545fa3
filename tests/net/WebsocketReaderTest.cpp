/*
 * Runs two websocket clients, RtWebSocket and the WebSocketOrvel component, against a local socket
 * server or an address where connecting fails. Game time passes only in the frames that a test
 * plays with a length. Waiting for the network uses frames of no length, so that pauses before a
 * ping or a new connection can be checked to a fraction of a second. What the clients do is mostly
 * read from the log, by counting lines with a given beginning. The counts cover the whole test, so
 * later checks expect the sum so far.
 */
#include "net/rtnet/WebsocketReader.h"
#include "foundation/Errors.h"
#include "net/rtnet/WebSocketOrvel.h"
#include "platform/core/scene/Object.h"
#include "support/PumpUntil.h"
#include "support/SceneFixture.h"
#include "support/WebSocketServer.h"

#include <atomic>
#include <gmock/gmock.h>
#include <mutex>

namespace {

using namespace quelt;
using testing::ElementsAre;

// The server speaks when it is pinged: the first time three messages, then it hangs up.
class WebsocketReaderTest : public SceneFixture {
protected:
    WebsocketReaderTest() {
        // Subscribes in the body and not at the declaration of logging_, because guard_ and log_
        // are declared after it and must exist before a line comes in.
        logging_ = zub::LogConsole::Subscribe([this](std::string_view line, std::string_view, zub::LogLevel) {
            std::lock_guard lock(guard_);
            log_.emplace_back(line);
        });
    }
    ~WebsocketReaderTest() override { zub::LogConsole::Unsubscribe(logging_); }

    // Plays frames that take no game time until there are so many lines of this beginning.
    bool WaitForLines(std::string_view beginning, int count) {
        return WaitUntil([&] { return Lines(beginning) >= count; });
    }
    template <class Condition>
    bool WaitUntil(Condition condition) {
        return RepeatUntil(condition, [this] { Frame(0); });
    }
    int Lines(std::string_view beginning) {
        // Lines may be logged by another thread while the test counts them.
        std::lock_guard lock(guard_);
        return static_cast<int>(std::ranges::count_if(
            log_, [&](const std::string& line) { return line.starts_with(beginning); }));
    }

    // Atomic, as the server's handler changes them while the test reads them.
    std::atomic<int> pings = 0;
    std::atomic<int> goodbyes = 0;
    WebSocketServer server{[this](const SocketFrame& frame) -> std::vector<SocketFrame> {
        if (frame.What == SocketFrame::Close) {
            ++goodbyes;
            // Sends the close frame back, which completes the closing handshake, and then drops
            // the connection.
            return {frame, {SocketFrame::Drop}};
        }
        if (frame.What != SocketFrame::Ping) return {};
        // The count runs across connections, so a client that has connected again is hung up on at
        // its first ping.
        if (++pings > 1) return {{SocketFrame::Drop}};
        return {{SocketFrame::Pong}, {.Payload = "1"}, {.Payload = "2"}, {.Payload = "3"}};
    }};

private:
    int logging_ = 0;
    std::mutex guard_;
    std::vector<std::string> log_;
};

TEST_F(WebsocketReaderTest, HandsOverOneMessageAFrameAndConnectsAgain) {
    // Held by pointer so that the test can end the owner before the server.
    auto owner = std::make_unique<zub::RoutineOwner>();
    std::vector<std::string> messages;
    std::vector<std::int64_t> frames;
    RtWebSocket::Connect(
        *owner, server.Url() + "?channel=game&token=secret",
        [&](const std::string& message) {
            messages.push_back(message);
            frames.push_back(Clock.Frame());
            // The error must be reported without ending the connection: "3" still has to arrive.
            if (message == "2") throw zub::Error("an observer's mistake");
        },
        15);
    ASSERT_TRUE(WaitForLines("Websocket connected", 1));
    // The ping is due after 15 s: none has come at 14 s, and the next 2 s bring it.
    Frame(14);
    EXPECT_EQ(pings, 0);
    Frame(2);
    ASSERT_TRUE(WaitUntil([&] { return messages.size() == 3; }));
    EXPECT_THAT(messages, ElementsAre("1", "2", "3"));
    // Looks for two neighbours where the later message did not come in a later frame. Finding none
    // means that no frame handed over two.
    EXPECT_TRUE(std::ranges::adjacent_find(frames, std::greater_equal()) == frames.end());
    EXPECT_THAT(Errors, ElementsAre(testing::HasSubstr("an observer's mistake")));

    // Brings the second ping, at which the server hangs up.
    Frame(15);
    ASSERT_TRUE(WaitForLines("Websocket closed", 1));
    // The new connection is due 5 s after the loss: not yet at 4.9 s, but at 5.1 s.
    Frame(4.9);
    EXPECT_EQ(Lines("Connecting to " + server.Url()), 1);
    Frame(0.2);
    ASSERT_TRUE(WaitForLines("Websocket connected", 2));
    EXPECT_EQ(Lines("Connecting to " + server.Url() + "?"), 0) << "addresses hold tokens";

    owner.reset();
    EXPECT_TRUE(WaitUntil([&] { return goodbyes == 1; })) << "the channel closes with its owner";
}

TEST_F(WebsocketReaderTest, AFloodIsCutAndForgotten) {
    // One ping brings 30 messages of a million characters, about 30 MB, which pile up as long as
    // no frame takes them.
    const WebSocketServer flooding([](const SocketFrame& frame) -> std::vector<SocketFrame> {
        if (frame.What != SocketFrame::Ping) return {};
        return std::vector<SocketFrame>(30, {.Payload = std::string(1'000'000, 'x')});
    });
    zub::RoutineOwner owner;
    int messages = 0;
    RtWebSocket::Connect(
        owner, flooding.Url(), [&](const std::string&) { ++messages; }, 1);
    ASSERT_TRUE(WaitForLines("Websocket connected", 1));
    Frame(1.1);
    // Nobody takes messages meanwhile.
    ASSERT_TRUE(PumpUntil([&] { return Lines("Websocket failed") == 1; }));
    ASSERT_TRUE(WaitForLines("Websocket closed", 1));
    // Frames play again by now, but the messages that had piled up are not handed over after the
    // failure.
    EXPECT_LT(messages, 10);
    Frame(5.1);
    EXPECT_TRUE(WaitForLines("Websocket connected", 2));
}

TEST_F(WebsocketReaderTest, AMissingServerDoesNotFillTheLog) {
    zub::RoutineOwner owner;
    RtWebSocket::Connect(
        owner, "ws://127.0.0.1:1/", [](const std::string&) {}, 15);
    // The 25 rounds play 150 s of game time, room for many attempts with 5 s between them. The 20
    // ms of real time let an attempt fail before the clock moves on. Still, only the first two
    // attempts are logged.
    for (int i = 0; i < 25; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        Frames(3, 2);
    }
    EXPECT_EQ(Lines("Connecting to"), 2);
    EXPECT_EQ(Lines("Websocket failed"), 2);
}

TEST_F(WebsocketReaderTest, DisposedItStaysClosed) {
    zub::RoutineOwner owner;
    const auto reader = RtWebSocket::Connect(
        owner, server.Url(), [](const std::string&) {}, 15);
    ASSERT_TRUE(WaitForLines("Websocket connected", 1));
    reader->Dispose();
    EXPECT_TRUE(WaitUntil([&] { return goodbyes == 1; }));

    // While it waits to connect again.
    const auto lost = RtWebSocket::Connect(
        owner, "ws://127.0.0.1:1/", [](const std::string&) {}, 15);
    ASSERT_TRUE(WaitForLines("Websocket closed", 1));
    lost->Dispose();
    Frames(100);
    // One line for each of the two calls to Connect(), and none for a repeat.
    EXPECT_EQ(Lines("Connecting to"), 2);
}

TEST_F(WebsocketReaderTest, TheComponentWaitsLongerEachTime) {
    WebSocketOrvel& socket = *platform::Object::Make("Socket")->Add<WebSocketOrvel>();
    socket.onErrorEvent.Subscribe([&](WebSocketOrvel&, const ErrorEventArgs&) { Noted.push_back("error"); });
    socket.onCloseEvent.Subscribe(
        [&](WebSocketOrvel&, const CloseEventArgs& close) { Noted.push_back(std::to_string(close.Code)); });
    socket.Connect("ws://127.0.0.1:1/?token=secret", true);
    // The pauses are the squares of the attempt: 1, 4 and 9 s. Each is checked 0.1 s before and
    // 0.1 s after it ends.
    for (int attempt = 1; attempt <= 3; ++attempt) {
        ASSERT_TRUE(WaitForLines("[OnWsClose]", attempt));
        // A failed connection raises the error event first and then the close event. 1006 is the
        // code for a connection that ended without a close frame.
        EXPECT_EQ(Notes(), "error 1006");
        Frame(attempt * attempt - 0.1);
        EXPECT_EQ(Lines("[Reconnect]"), attempt - 1);
        Frame(0.2);
        EXPECT_EQ(Lines("[Reconnect]"), attempt);
    }
    // The address is logged without its query, which holds the token.
    EXPECT_EQ(Lines("Socketconnect to ws://127.0.0.1:1/?"), 0);
}

TEST_F(WebsocketReaderTest, TheComponentTellsEverythingAndPings) {
    WebSocketOrvel& socket = *platform::Object::Make("Socket")->Add<WebSocketOrvel>();
    socket.onOpenEvent.Subscribe([&](WebSocketOrvel&) { Noted.push_back("open"); });
    socket.onMessageEvent.Subscribe(
        [&](WebSocketOrvel&, const MessageEventArgs& message) { Noted.push_back(message.Data); });
    socket.Connect(server.Url(), false);
    // The server speaks only when pinged and these frames take no game time, so the component must
    // ping as soon as it is open.
    ASSERT_TRUE(WaitUntil([&] { return Noted.size() == 4; }));
    EXPECT_EQ(Notes(), "open 1 2 3");
    // Switching the component off is enough to close the socket, with a proper close frame that
    // the server counts.
    socket.SetEnabled(false);
    EXPECT_TRUE(WaitUntil([&] { return goodbyes == 1; }));
}

} // namespace

/*
 * Lets websockets talk to a small server in the same process and compares the story of their
 * events, word by word. A test connects, waits for the words it expects, sends a message that
 * makes the server act, and waits again. The events arrive while the test thread sleeps, so the
 * story is guarded by a lock. Servers and stories are declared before the sockets that use them,
 * and therefore outlive them.
 */
#include "platform/core/DataFiles.h"
#include "platform/core/WebSocket.h"
#include "support/TemporaryFolder.h"
#include "support/WebSocketServer.h"

#include <atomic>
#include <condition_variable>
#include <cstdlib>
#include <gmock/gmock.h>
#include <mutex>

namespace {

using namespace platform;
using testing::ElementsAre;

// Writes down what a websocket tells, one word each.
class Story {
public:
    // The callbacks hold a bare pointer to this story, which must stay alive until the socket has
    // stopped calling.
    WebSocketEvents Events() {
        return {[this] { add("open"); }, [this](const std::string& message) { add(message); },
                [this](const std::string&) { add("error"); },
                [this](const WebSocketClose& close) {
                    // An unclean end without a reason leaves a blank at the end, "close 1006 ",
                    // and the expected texts keep it.
                    add("close " + std::to_string(close.Code) + " " + close.Reason +
                        (close.WasClean ? "clean" : ""));
                }};
    }
    // The words so far, once there are that many or five seconds have passed.
    std::vector<std::string> Wait(std::size_t count) {
        std::unique_lock lock(guard_);
        // Running out of time is no error here: the words so far are returned and the comparison
        // in the test fails. A count of 0 returns at once.
        changed_.wait_for(lock, std::chrono::seconds(5), [&] { return words_.size() >= count; });
        return words_;
    }

private:
    void add(std::string word) {
        std::lock_guard lock(guard_);
        words_.push_back(std::move(word));
        changed_.notify_all();
    }
    std::mutex guard_;
    std::condition_variable changed_;
    std::vector<std::string> words_;
};

// Scripts the server: the frames returned for one received frame are its reply. A goodbye is sent
// back before the connection drops, which makes the end clean. The text after the pong makes a
// ping visible, since the story has no word for pongs.
std::vector<SocketFrame> answer(const SocketFrame& frame) {
    if (frame.What == SocketFrame::Close) return {frame, {SocketFrame::Drop}};
    if (frame.What == SocketFrame::Ping) return {{SocketFrame::Pong}, {SocketFrame::Text, "pinged"}};
    if (frame.Payload == "bye") return {{SocketFrame::Close, ClosePayload(4001, "late ")}};
    if (frame.Payload == "drop") return {{SocketFrame::Drop}};
    if (frame.Payload == "three")
        return {{SocketFrame::Text, "1"}, {SocketFrame::Text, "2"}, {SocketFrame::Text, "3"}};
    return {};
}

TEST(WebSocket, TalksInOrderAndSaysGoodbye) {
    const WebSocketServer server(&answer);
    Story story;
    WebSocket socket(server.Url() + "?channel=game&token=x", story.Events());
    EXPECT_FALSE(socket.IsAlive());
    socket.Connect();
    ASSERT_THAT(story.Wait(1), ElementsAre("open"));
    EXPECT_TRUE(socket.IsAlive());
    socket.Send("three");
    EXPECT_THAT(story.Wait(4), ElementsAre("open", "1", "2", "3"));
    socket.Ping();
    EXPECT_EQ(story.Wait(5).back(), "pinged");
    socket.Close();
    EXPECT_EQ(story.Wait(6).back(), "close 1000 clean");
    EXPECT_FALSE(socket.IsAlive());
    socket.Send("nobody hears this");
}

TEST(WebSocket, TellsHowTheOtherSideLeft) {
    const WebSocketServer server(&answer);
    const std::pair<const char*, std::vector<std::string>> cases[] = {
        {"bye", {"open", "close 4001 late clean"}}, {"drop", {"open", "error", "close 1006 "}}};
    for (const auto& [message, expected] : cases) {
        Story story;
        WebSocket socket(server.Url(), story.Events());
        socket.Connect();
        story.Wait(1);
        socket.Send(message);
        EXPECT_EQ(story.Wait(expected.size()), expected);
    }
}

TEST(WebSocket, FailedConnectEndsInClose) {
    // Neither a refused connection nor an address of the wrong kind throws from the constructor or
    // from Connect. Both end in the same two events, without an "open".
    for (const char* url : {"ws://127.0.0.1:1/", "http://127.0.0.1/", "ws://", ""}) {
        Story story;
        WebSocket socket(url, story.Events());
        socket.Connect();
        EXPECT_THAT(story.Wait(2), ElementsAre("error", "close 1006 ")) << url;
    }
}

TEST(WebSocket, LeavesServersThatNeverStopTalking) {
    // It answers a goodbye with pings, for ever.
    const WebSocketServer server([](const SocketFrame& frame) -> std::vector<SocketFrame> {
        if (frame.What != SocketFrame::Close && frame.What != SocketFrame::Pong) return {};
        // The socket has to answer a ping with a pong, and that pong brings the next ping, so
        // waiting for silence would never end.
        return {{SocketFrame::Ping}};
    });
    Story story;
    WebSocket socket(server.Url(), story.Events());
    socket.Connect();
    story.Wait(1);
    socket.Close();
    // Waiting twice gives the socket up to ten seconds to give up.
    story.Wait(2);
    EXPECT_THAT(story.Wait(2), ElementsAre("open", "close 1006 "));
}

TEST(WebSocket, EndsWhenItsListenerCanTakeNoMore) {
    const WebSocketServer server(&answer);
    Story story;
    WebSocketEvents events = story.Events();
    // Throws out of the callback at the first message. The socket turns this into an error and an
    // unclean end.
    events.Received = [](const std::string&) { throw zub::Error("enough"); };
    WebSocket socket(server.Url(), events);
    socket.Connect();
    story.Wait(1);
    socket.Send("three");
    EXPECT_THAT(story.Wait(3), ElementsAre("open", "error", "close 1006 "));
}

TEST(WebSocket, TrustsOnlyKnownCertificates) {
    const WebSocketServer server(&answer, true);
    Story refused;
    WebSocket stranger(server.Url(), refused.Events());
    stranger.Connect();
    EXPECT_THAT(refused.Wait(2), ElementsAre("error", "close 1006 "));

    const TemporaryFolder folder;
    DataFiles(folder.Path()).Write("trusted.pem", server.CertificateText());
    // OpenSSL reads this variable to find the certificates it trusts. It holds for the whole
    // process, so it is set after the stranger was refused and removed again at the end for the
    // tests that follow.
    setenv("SSL_CERT_FILE", (folder.Path() / "trusted.pem").c_str(), 1);
    Story story;
    WebSocket known(server.Url(), story.Events());
    known.Connect();
    story.Wait(1);
    known.Send("three");
    EXPECT_THAT(story.Wait(4), ElementsAre("open", "1", "2", "3"));
    unsetenv("SSL_CERT_FILE");
}

TEST(WebSocket, SilentOnceItHasGone) {
    const WebSocketServer server(&answer);
    Story story;
    {
        WebSocket socket(server.Url(), story.Events());
        socket.Connect();
        story.Wait(1);
    }
    // The next connection is served only after the last one has ended.
    Story next;
    WebSocket socket(server.Url(), next.Events());
    socket.Connect();
    next.Wait(1);
    // A count of 0 takes what is there without waiting. A "close" told during or after the
    // destructor would show up here.
    EXPECT_THAT(story.Wait(0), ElementsAre("open"));
}

} // namespace

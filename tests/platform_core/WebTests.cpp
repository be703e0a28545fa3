/*
 * Sends real requests to servers on this machine and checks what they received and what came back,
 * then does the same for downloaded bundles and for the built-in developer server. Sending returns
 * at once, and replies are handed over while the test pumps frames, so most tests go through a
 * helper that pumps until the reply is there. Ordinary cases use a server that calls a function
 * for each request; malformed answers need one that sends raw bytes. Handlers of that first kind
 * share counters and data with the test by reference.
 */
#include "platform/core/BundleDownloads.h"
#include "platform/core/DeveloperServer.h"
#include "platform/core/WebRequest.h"
#include "support/PumpUntil.h"
#include "support/TemporaryFolder.h"
#include "support/WebServer.h"

#include <arpa/inet.h>
#include <atomic>
#include <gmock/gmock.h>
#include <httplib.h>
#include <sys/socket.h>
#include <unistd.h>
#include <zip.h>
#include <zlib.h>

namespace {

using namespace platform;
using testing::HasSubstr;

// Sends a request and plays frames until its reply is there.
WebReply replyTo(const WebRequest& request) {
    const auto exchange = request.Send();
    // Not even a request that fails at once may be done before a frame has been played.
    EXPECT_FALSE(exchange->IsDone());
    EXPECT_TRUE(PumpUntil([&] { return exchange->IsDone(); }));
    return exchange->Reply();
}

// Says what it was asked.
ServedReply echo(const ServedRequest& request) {
    std::string text = request.Method + " " + request.Target + "\n";
    // Repeats just the headers the tests set, so that those a client adds by itself do not disturb
    // the expected texts.
    for (const auto& [name, value] : request.Headers)
        if (name.starts_with("x-") || name == "content-type") text += name + "=" + value + "\n";
    return {200, text + request.Body};
}

TEST(WebForm, KeepsOrderRepeatedNamesAndEmptyValues) {
    // The order given is kept, even between the two entries of the same name. A blank becomes %20
    // rather than a plus sign, and ä is written as its two UTF-8 bytes.
    EXPECT_EQ(EncodeForm({{"ids", "1"}, {"a b", "ä&="}, {"ids", "2"}, {"none", ""}}),
              "ids=1&a%20b=%C3%A4%26%3D&ids=2&none=");
    EXPECT_EQ(EncodeForm({}), "");
}

TEST(WebRequest, SendsMethodAddressHeadersAndBody) {
    const WebServer server(echo);
    // Blanks and letters beyond ASCII get escaped, while the signs that divide the address stay as
    // they are. The method may be given in lower case.
    WebRequest post("post", server.Url() + "/a b?x=1 2&y=ä");
    post.SetHeader("X-One", "1");
    post.SetHeader("X-Two", "old");
    // Header names are compared without regard to case, so this replaces "old" instead of adding a
    // second header.
    post.SetHeader("x-two", "new");
    post.SetHeader("X-None", "");
    post.SetHeader("Content-Type", "application/json");
    post.Body = "{}";
    const WebReply reply = replyTo(post);
    EXPECT_EQ(reply.Status, 200);
    EXPECT_EQ(reply.Error, "");
    EXPECT_EQ(reply.StatusLine, "HTTP/1.1 200 OK");
    EXPECT_EQ(reply.Body,
              "POST /a%20b?x=1%202&y=%C3%A4\ncontent-type=application/json\nx-one=1\nx-two=new\n{}");
    EXPECT_THAT(replyTo(WebRequest("get", server.Url() + "/")).Body, "GET /\n");
    // Looks for a part only, which leaves room for a content type the test did not set.
    EXPECT_THAT(replyTo(WebRequest("post", server.Url() + "/")).Body, HasSubstr("POST /\n"));
    // A line break in the value would begin another header, so the value is refused when it is
    // set, before anything is sent.
    EXPECT_THROW(post.SetHeader("X-Evil", "1\r\nX-Other: 2"), zub::ArgumentError);
}

TEST(WebRequest, TellsFailuresApart) {
    const WebServer server([](const ServedRequest& request) {
        if (request.Target == "/slow") std::this_thread::sleep_for(std::chrono::milliseconds(2500));
        return ServedReply{request.Target == "/missing" ? 404 : 200, "body"};
    });
    const WebReply missing = replyTo(WebRequest("get", server.Url() + "/missing"));
    // An answer with a bad status is still an answer: its body is kept and the error text is set
    // beside it. Failures without an answer, further down, have status 0 and no body.
    EXPECT_TRUE(missing.IsHttpError());
    EXPECT_EQ(missing.Body, "body");
    EXPECT_NE(missing.Error, "");

    // Tries both limits in turn, each alone on a fresh request. The server is silent for 2.5
    // seconds, so one second of either is exceeded.
    for (int WebRequest::*patience : {&WebRequest::Timeout, &WebRequest::LongestSilence}) {
        WebRequest slow("get", server.Url() + "/slow");
        slow.*patience = 1;
        const WebReply late = replyTo(slow);
        EXPECT_TRUE(late.IsNetworkError());
        EXPECT_EQ(late.Error, "Request timeout");
    }

    for (const char* url : {"http://127.0.0.1:1/", "file:///etc/passwd", "nonsense", ""}) {
        const WebReply none = replyTo(WebRequest("get", url));
        EXPECT_EQ(none.Status, 0) << url;
        EXPECT_NE(none.Error, "") << url;
        EXPECT_EQ(none.Body, "") << url;
    }
    const WebServer unknown(echo, WebServer::Kind::Tls);
    EXPECT_EQ(replyTo(WebRequest("get", unknown.Url())).Status, 0) << "a certificate that nobody has signed";
}

TEST(WebRequest, GoesToThisMachineWithoutAProxy) {
    const WebServer server(echo), proxy(echo);
    // The variable applies to the whole process and is removed at the end, as later tests would
    // otherwise go through a proxy that is gone.
    setenv("http_proxy", proxy.Url().c_str(), 1);
    EXPECT_EQ(replyTo(WebRequest("get", server.Url() + "/")).Body, "GET /\n");
    // A proxy is asked with the full address, a server just with the path, so the echoed line
    // tells which way the request went. Names under "invalid" are reserved and never resolve, so
    // no other server could have answered.
    EXPECT_EQ(replyTo(WebRequest("get", "http://game.invalid/")).Body, "GET http://game.invalid/\n");
    unsetenv("http_proxy");
}

TEST(WebRequest, RedirectsKeepHeadersFromOtherServers) {
    const WebServer other(echo);
    const WebServer server([&](const ServedRequest& request) {
        if (request.Target == "/away") return ServedReply{302, "", {{"Location", other.Url() + "/there"}}};
        if (request.Target == "/near") return ServedReply{307, "", {{"Location", "/here"}}};
        if (request.Target == "/strange") return ServedReply{307, "", {{"Location", other.Url() + "/there"}}};
        if (request.Target == "/loop") return ServedReply{302, "", {{"Location", "/loop"}}};
        return echo(request);
    });
    // Each request carries a header of its own, a content type and a body, and the echo shows
    // which of them survive the redirect.
    const auto ask = [&](const char* target) {
        WebRequest request("post", server.Url() + target);
        request.SetHeader("X-Auth", "secret");
        request.SetHeader("Content-Type", "text/plain");
        request.Body = "body";
        return replyTo(request);
    };
    // A 307 within the same server repeats the method, the headers and the body.
    EXPECT_EQ(ask("/near").Body, "POST /here\ncontent-type=text/plain\nx-auth=secret\nbody");
    // After a 302 a post goes on as a get without a body, and the other server sees neither of the
    // two headers.
    EXPECT_EQ(ask("/away").Body, "GET /there\n");
    // A 307 would normally repeat the post. Towards another server it turns into a bare get
    // instead.
    EXPECT_EQ(ask("/strange").Body, "GET /there\n") << "the body may hold a password";
    // Following ends at some point, and the last redirect itself is handed out as the reply.
    EXPECT_EQ(ask("/loop").Status, 302);
}

// Answers every connection with the same bytes, whatever they are.
class RawServer {
public:
    // The port is left at 0, so the system picks a free one, and getsockname reads it back for the
    // address. Listening begins before the thread starts, so a client that connects early waits in
    // the queue instead of being refused.
    explicit RawServer(std::string answer)
        : answer_(std::move(answer)), listening_(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        bind(listening_, reinterpret_cast<sockaddr*>(&address), size);
        listen(listening_, 5);
        getsockname(listening_, reinterpret_cast<sockaddr*>(&address), &size);
        Url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
        thread_ = std::thread([this] { run(); });
    }
    ~RawServer() {
        // Wakes the thread out of accept, which then fails and ends the loop. The socket is closed
        // after the join, so its number cannot be given to something else while the thread still
        // uses it.
        shutdown(listening_, SHUT_RDWR);
        thread_.join();
        close(listening_);
    }
    std::string Url;

private:
    void run() const {
        for (int client; (client = accept(listening_, nullptr, nullptr)) >= 0; close(client)) {
            char question[4096];
            if (recv(client, question, sizeof question, 0) > 0)
                send(client, answer_.data(), answer_.size(), MSG_NOSIGNAL);
        }
    }
    std::string answer_;
    int listening_;
    std::thread thread_;
};

TEST(WebRequest, TakesWhateverServersSend) {
    struct Case {
        std::string Answer;
        int Status;
        std::string Error;
    };
    const std::string ok = "HTTP/1.1 200 OK\r\n", end = "Content-Length: 4\r\nConnection: close\r\n\r\nbody";
    std::string manyHeaders = ok;
    // 20,000 lines of 102 bytes make about 2 MB of headers, which the body limit alone would not
    // catch.
    for (int i = 0; i < 20'000; ++i) manyHeaders += "X-Header: " + std::string(90, 'x') + "\r\n";
    // In turn: a header line that merely looks like a status line, a status without words, an
    // interim answer before the real one, and too many headers.
    for (const Case& expected : {Case{"HTTP/1.1 404 Not Found\r\nHTTP/x:y\r\n" + end, 404, "404 Not Found"},
                                 {"HTTP/1.1 404\r\n" + end, 404, "404"},
                                 {"HTTP/1.1 100 Continue\r\n\r\nHTTP/1.1 500 Odd\r\n" + end, 500, "500 Odd"},
                                 {manyHeaders + end, 0, "The answer is too long"}}) {
        const RawServer server(expected.Answer);
        const WebReply reply = replyTo(WebRequest("get", server.Url));
        EXPECT_EQ(reply.Status, expected.Status);
        EXPECT_EQ(reply.Error, expected.Error);
    }

    std::string packed(100'000, '\0');
    z_stream packer{};
    // Adding 16 to the window bits makes zlib write the gzip format. Thirty million zeros shrink
    // to well under the 100,000 bytes of room, so a single call finishes the stream.
    deflateInit2(&packer, Z_BEST_COMPRESSION, Z_DEFLATED, 16 + MAX_WBITS, 8, Z_DEFAULT_STRATEGY);
    std::string zeros(30'000'000, '\0');
    packer.next_in = reinterpret_cast<Bytef*>(zeros.data());
    packer.avail_in = static_cast<uInt>(zeros.size());
    packer.next_out = reinterpret_cast<Bytef*>(packed.data());
    packer.avail_out = static_cast<uInt>(packed.size());
    ASSERT_EQ(deflate(&packer, Z_FINISH), Z_STREAM_END);
    packed.resize(packer.total_out);
    deflateEnd(&packer);
    const RawServer bomb(ok + "Content-Encoding: gzip\r\nContent-Length: " + std::to_string(packed.size()) +
                         "\r\n\r\n" + packed);
    WebRequest request("get", bomb.Url);
    EXPECT_EQ(replyTo(request).Error, "The answer is too long");
    // The limit counts unpacked bytes. Exactly as many as allowed still pass, while the limit a
    // request starts with is below thirty million.
    request.MostBytes = zeros.size();
    EXPECT_EQ(replyTo(request).Body.size(), zeros.size());
}

TEST(WebRequest, EndsOnceAndOnlyForThoseStillThere) {
    const WebServer server(echo);
    const WebRequest request("get", server.Url() + "/");
    int calls = 0, goneCalls = 0, abortedCalls = 0;
    request.Send([&](const WebReply&) { ++calls; });
    // The second function says whether the receiver still exists. It answers no, so the reply is
    // dropped without a call.
    request.Send([&](const WebReply&) { ++goneCalls; }, [] { return false; });
    const auto aborted = request.Send([&](const WebReply&) { ++abortedCalls; });
    aborted->Abort();
    EXPECT_EQ(calls, 0);
    EXPECT_TRUE(PumpUntil([&] { return calls > 0; }));
    // Another whole exchange gives the other two time to finish, so that a call made by mistake
    // would be counted.
    replyTo(request);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(goneCalls, 0);
    EXPECT_EQ(abortedCalls, 0);
    EXPECT_FALSE(aborted->IsDone());
}

TEST(Www, OlderForm) {
    const WebServer server([](const ServedRequest& request) {
        return ServedReply{
            request.Target == "/bad" ? 500 : 200, request.Method + request.Body, {{"X-Some", "1"}}};
    });
    const auto finish = [](const Www& www) { EXPECT_TRUE(PumpUntil([&] { return www.IsDone(); })); };
    // There is no separate step for sending: the requests start with construction and run side by
    // side until they are pumped to their end.
    const Www get(server.Url() + "/"), post(server.Url() + "/", "A"), bad(server.Url() + "/bad"),
        none("http://127.0.0.1:1/");
    for (const Www* www : {&get, &post, &bad, &none}) finish(*www);
    EXPECT_EQ(get.Text(), "GET");
    EXPECT_EQ(get.Error(), "");
    // Header names come in upper case, and the status line is kept among them as STATUS. Without
    // any answer that entry is absent.
    EXPECT_EQ(get.ResponseHeaders().at("STATUS"), "HTTP/1.1 200 OK");
    EXPECT_EQ(get.ResponseHeaders().at("X-SOME"), "1");
    EXPECT_EQ(post.Text(), "POSTA");
    EXPECT_NE(bad.Error(), "");
    EXPECT_NE(none.Error(), "");
    EXPECT_EQ(none.ResponseHeaders().count("STATUS"), 0u);
}

TEST(BundleDownloads, KeptByAddressAndHash) {
    const TemporaryFolder folder;
    const std::string zipFile = folder.Path() / "source";
    zip_t* zip = zip_open(zipFile.c_str(), ZIP_CREATE, nullptr);
    zip_file_add(zip, "a.txt", zip_source_buffer(zip, "text", 4, 0), 0);
    ASSERT_EQ(zip_close(zip), 0);
    const std::string data = ReadFile(zipFile);
    // The checksum covers the bytes of the packed file as served, not the text inside it.
    const auto crc = crc32_z(0, reinterpret_cast<const unsigned char*>(data.data()), data.size());

    std::atomic<int> served = 0;
    const WebServer server([&](const ServedRequest& request) {
        ++served;
        return request.Target == "/missing" ? ServedReply{404, ""} : ServedReply{200, data};
    });
    const BundleDownloads downloads(DataFiles(folder.Path() / "cache"));
    const std::string one(32, '1'), two(32, 'A');
    // Loads once and pumps until the result is there. The callback must not come from within Load,
    // not even when the bundle is in the cache.
    const auto load = [&](const char* target, const std::string& hash, std::uint32_t sum) {
        std::optional<BundleDownloads::Result> result;
        downloads.Load(server.Url() + target, hash, sum, {},
                       [&](auto loaded) { result = std::move(loaded); });
        EXPECT_FALSE(result);
        EXPECT_TRUE(PumpUntil([&] { return result.has_value(); }));
        return result.value_or(BundleDownloads::Result());
    };
    // A file with the wrong sum is neither loaded nor kept, so the next load asks the server
    // again. That makes two requests, and the third load needs none.
    EXPECT_FALSE(load("/a", one, crc + 1).Loaded);
    EXPECT_FALSE(downloads.IsCached(server.Url() + "/a", one)) << "the checksum was wrong";
    ASSERT_TRUE(load("/a", one, crc).Loaded);
    EXPECT_EQ(load("/a", one, crc).Loaded->Load("a", AssetType::Text), "text");
    EXPECT_EQ(served, 2) << "the third comes from the cache";
    // With 0 as the sum, the file is taken without a comparison.
    EXPECT_TRUE(load("/b", one, 0).Loaded);
    EXPECT_TRUE(load("/a", two, 0).Loaded);
    // One address keeps one version: the new hash pushes out the old one. The same hash under "/b"
    // is another entry and stays.
    EXPECT_FALSE(downloads.IsCached(server.Url() + "/a", one)) << "a newer version has come";
    EXPECT_TRUE(downloads.IsCached(server.Url() + "/b", one));
    EXPECT_EQ(served, 4);
    EXPECT_EQ(load("/missing", one, 0).Status, 404);
    // None of these is a hash, for instance because it is too short or holds a letter beyond f.
    // They fail before any request, so the count stays at 5.
    for (const std::string hash : {"", "../../x", "1234", "z1111111111111111111111111111111"})
        EXPECT_FALSE(load("/a", hash, 0).Loaded) << hash;
    EXPECT_EQ(served, 5);
    downloads.Clear();
    EXPECT_FALSE(downloads.IsCached(server.Url() + "/a", two));
}

TEST(DeveloperServer, AnswersLineByLineOnTheMainThread) {
    DeveloperServer server;
    ASSERT_TRUE(server.Start(0));
    // The port is taken by the first server, so a second one must report failure.
    EXPECT_FALSE(DeveloperServer().Start(server.Port()));
    std::shared_ptr<ServerAnswer> open;
    std::thread::id thread;
    server.AddResource("/", [&](const ServerRequest& request, std::shared_ptr<ServerAnswer> answer) {
        thread = std::this_thread::get_id();
        answer->WriteLine(request.Body);
        // Keeping the answer keeps the reply open after the handler has returned. Whoever holds it
        // can go on writing until Close.
        open = answer;
    });
    server.AddResource("/fail", [](const auto&, const auto&) { throw std::runtime_error("the reason"); });

    const auto ask = [&](const char* path, httplib::Headers headers, std::string body,
                         std::function<void()> meanwhile) {
        std::string received;
        std::atomic<bool> isDone = false;
        int status = 0;
        // Post blocks until the reply is complete, while the handlers run in frames pumped by this
        // thread. Asking from here would wait for ever, so the client gets a thread of its own.
        std::thread client([&] {
            const auto reply =
                httplib::Client("127.0.0.1", server.Port()).Post(path, headers, body, "text/plain");
            if (reply) status = reply->status, received = reply->body;
            isDone = true;
        });
        EXPECT_TRUE(PumpUntil([&] {
            // Runs once a handler has left its answer open. Tests that pass no function rely on
            // the root handler not being reached, as calling an empty std::function throws.
            if (open) meanwhile();
            return isDone.load();
        }));
        client.join();
        return std::to_string(status) + " " + received;
    };
    EXPECT_EQ(ask("/", {}, "first",
                  [&] {
                      // Taking the answer out of the variable makes this happen once. It is
                      // written and closed on yet another thread, which the server has to allow.
                      std::thread([answer = std::exchange(open, nullptr)] {
                          answer->WriteLine("second");
                          answer->Close();
                      }).join();
                  }),
              "200 first\nsecond\n");
    EXPECT_EQ(thread, std::this_thread::get_id());
    EXPECT_EQ(ask("/other", {}, "", {}), "404 /other not found.\n");
    // What a handler throws becomes the reply, with the message as its body.
    EXPECT_EQ(ask("/fail", {}, "", {}), "500 the reason\n");
    // Requests that carry an origin, as browsers send it, and bodies of 2 MB are turned away
    // before the handler sees them. The last check confirms that no answer was left open.
    EXPECT_THAT(ask("/", {{"Origin", "http://example.com"}}, "", {}), testing::StartsWith("403"));
    EXPECT_THAT(ask("/", {}, std::string(2 << 20, 'x'), {}), testing::StartsWith("413"));
    EXPECT_FALSE(open);
}

} // namespace

/*
 * Sends requests to a local server to check what goes over the wire, how replies and failures
 * reach the caller, and when a request is repeated or dropped. SubmitOnce() makes one attempt and
 * reports its failure, while Submit() asks again until the reply can be read or comes with a
 * status the caller has named as final. Requests belong to Owner and end when it is switched off
 * or destroyed. The callbacks add to Noted, and the loops rely on Notes() giving just what was
 * added since it was last called.
 */
#include "platform/core/WebRequest.h"
#include "CallFixture.h"
#include "net/www/ZubNetwork.h"
#include "net/www/ZubNetworkExtensions.h"

using namespace quelt;
using platform::Object;
using platform::WebReply;
using Request = ZubNetworkRequest;

namespace {

class WebRequestTest : public CallFixture {
protected:
    // Notes the reply, or "status: message".
    void AskOnce(const Request& request, int timeout = 10) {
        ZubNetworkExtensions::SubmitOnce(
            request, *Owner, [this](const std::string& reply) { Noted.push_back(reply); },
            [this](const HttpStatusException& error) {
                Noted.push_back(std::to_string(error.StatusCode) + ": " + error.Message());
            },
            timeout);
    }
    // Notes the first reply that is a number.
    void AskForNumber(const Request& request, SubmitOptions options = {}) {
        ZubNetworkExtensions::Submit<int>(
            request, *Owner, [](const std::string& reply) { return std::stoi(reply); },
            [this](int number) { Noted.push_back(std::to_string(number)); }, std::move(options));
    }
    bool WaitUntilAsked(std::size_t times) {
        // Steps of half a second get through the pauses between attempts in few frames.
        return RunUntil([&] { return Asked().size() >= times; }, 0.5);
    }

    const std::string Url = Server.Url() + "/Call";
    platform::Handle<ZubNetwork> Owner = Object::Make("Owner")->Add<ZubNetwork>();
};

} // namespace

TEST_F(WebRequestTest, ReachTheServerAsTheyWereMade) {
    const std::string form = "application/x-www-form-urlencoded", json = "application/json";
    // In a GET the pairs are added as they stand, each with a '&' after it, and no second '?' is
    // put in: "2&c" comes out as b=2&c&. In a POST names and values are percent-encoded, so é goes
    // out as its two UTF-8 bytes, %C3%A9. A name may occur twice and both are sent, in order.
    const struct {
        Request Made;
        std::string Method, Target, Type, Body;
    } cases[] = {
        {Request::Get(Url), "GET", "/Call", "", ""},
        {Request::FormGet(Url, {}, {{"a", "1"}, {"b", "2"}}), "GET", "/Call?a=1&b=2&", "", ""},
        {Request::FormGet(Url + "?a=1&", {}, {{"b", "2&c"}}), "GET", "/Call?a=1&b=2&c&", "", ""},
        {Request::FormPost(Url, {}, {{"a b", "1&2"}, {"a b", "é"}}), "POST", "/Call", form,
         "a%20b=1%262&a%20b=%C3%A9"},
        {Request::FormPost(Url, {}, {}), "POST", "/Call", form, ""},
        {Request::JsonPost(Url, {}, "{}"), "POST", "/Call", json, "{}"},
        {Request::JsonPost(Url, {{"content-type", "text/plain"}}, "{}"), "POST", "/Call", "text/plain", "{}"},
    };
    Answer("/Call", {200, "yes"});
    for (const auto& expected : cases) {
        AskOnce(expected.Made);
        ASSERT_TRUE(RunUntilNoted());
        EXPECT_EQ(Notes(), "yes");
        const ServedRequest asked = Asked().back();
        EXPECT_EQ(asked.Method, expected.Method);
        EXPECT_EQ(asked.Target, expected.Target);
        EXPECT_EQ(asked.Body, expected.Body);
        // A GET has no content type, which the table writes as an empty string. In the last case
        // the caller's header replaces the JSON type, though its name is in lower case.
        const auto type = asked.Headers.find("content-type");
        EXPECT_EQ(type == asked.Headers.end() ? "" : type->second, expected.Type) << expected.Target;
    }
}

TEST_F(WebRequestTest, FailuresTellTheServersWordsOrWhatWentWrong) {
    // With status 0 the server leaves the request unanswered, so the timeout of 1 passed below
    // ends it, and the failure is told with code 0.
    const std::pair<ServedReply, const char*> replies[] = {
        {{404, "No such deck"}, "404: No such deck"}, {{500, ""}, "500: "}, {{0}, "0: Request timeout"}};
    for (const auto& [reply, expected] : replies) {
        Answer("/Call", reply);
        AskOnce(Request::Get(Url), 1);
        ASSERT_TRUE(RunUntilNoted());
        EXPECT_EQ(Notes(), expected);
    }

    // A status, if there is one, decides between Success and HttpError. Without one the error text
    // decides: "Request timeout" becomes Timeout with a shorter message, and other texts are
    // passed on unchanged.
    const struct {
        WebReply Reply;
        ZubNetworkResponseStatus Status;
        std::string Message;
    } responses[] = {
        {{.Status = 201, .Body = "made"}, ZubNetworkResponseStatus::Success, ""},
        {{.Status = 500}, ZubNetworkResponseStatus::HttpError, "(500) "},
        {{.Error = "Request timeout"}, ZubNetworkResponseStatus::Timeout, "Timeout"},
        {{.Error = "No route"}, ZubNetworkResponseStatus::Error, "No route"},
    };
    for (const auto& [reply, status, message] : responses) {
        const ZubNetworkResponse response = ZubNetwork::ProcessResponse(reply);
        EXPECT_EQ(response.Status, status) << message;
        EXPECT_EQ(response.ErrorMessage, message);
        EXPECT_EQ(response.ResponseData, reply.Body);
        // A reply without a status gives a response without a code, which counts as 0 here.
        EXPECT_EQ(response.ResponseCode.value_or(0), reply.Status);
    }
}

TEST_F(WebRequestTest, AreRepeatedUntilTheReplyCanBeRead) {
    Answer("/Call", {200, "rubbish"});
    const double start = Clock.Time();
    AskForNumber(Request::Get(Url));
    ASSERT_TRUE(WaitUntilAsked(2));
    // Two requests have arrived, so this is the pause after one unreadable reply: at least 10 s of
    // game time.
    EXPECT_GE(Clock.Time() - start, 10);
    // "17" could be read as a number, but an error status is no success, so it is not handed over
    // and the request is repeated.
    Answer("/Call", {409, "17"});
    // The fourth request shows that the third was answered with 409 and did not end the asking.
    ASSERT_TRUE(WaitUntilAsked(4));
    Answer("/Call", {200, "18"});
    ASSERT_TRUE(RunUntil([&] { return !Noted.empty(); }, 0.5));

    Answer("/Call", {409, "19"});
    // Once 409 is named as final, it calls the error callback and stops the repeats. The "19" in
    // its body is not handed over.
    AskForNumber(Request::Get(Url), {.errorStatusCode = 409, .errorCallback = Note("refused")});
    ASSERT_TRUE(RunUntil([&] { return Noted.size() == 2; }, 0.5));
    const std::size_t asked = Asked().size();
    // These 50 s are several times the pause between attempts, so a request still being repeated
    // would show up in the count.
    Frames(100, 0.5);
    EXPECT_EQ(Notes(), "18 refused");
    EXPECT_EQ(Asked().size(), asked) << "who was answered or refused asks no more";
}

TEST_F(WebRequestTest, AreForgottenWithTheirOwner) {
    // Switching off comes first because the owner cannot be used again once it is destroyed.
    for (const bool isDestroyed : {false, true}) {
        const std::size_t before = Asked().size();
        // Unanswered requests stay under way, so all three are still open when the owner goes.
        Answer("/Call", {0});
        AskOnce(Request::Get(Url));
        AskForNumber(Request::Get(Url));
        Owner->Send(Request::Get(Url), [this](const ZubNetworkResponse&) { Noted.push_back("sent"); });
        ASSERT_TRUE(WaitUntilAsked(before + 3));
        if (isDestroyed)
            Owner->Owner().Destroy();
        else
            Owner->Owner().SetActive(false);
        Answer("/Call", {200, "20"});
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        // 50 s of game time go past the timeout of 10 as well as the pause before a repeat. A
        // request that lived on would note a failure or "20".
        Frames(100, 0.5);
        EXPECT_EQ(Notes(), "");
        if (!isDestroyed) Owner->Owner().SetActive(true);
    }
}

// The secret is put into a header, a form and a JSON body, and each is tried with a success and
// with a failure, since these are logged differently.
TEST_F(WebRequestTest, LeaveNoSecretsInTheLog) {
    std::string log;
    const int logging = zub::LogConsole::Subscribe([&](std::string_view line, std::string_view stack,
                                                       zub::LogLevel) { log.append(line).append(stack); });
    const platform::WebPairs headers{{"Auth", "secret"}};
    for (const auto& [status, end] : {std::pair(200, "=> 200:1"), {500, "Status 500"}}) {
        Answer("/Call", {status, "1"});
        AskOnce(Request::FormPost(Url, headers, {{"password", "secret"}}));
        ASSERT_TRUE(RunUntilNoted());
        AskForNumber(Request::JsonPost(Url, headers, R"({"password": "secret"})"));
        ASSERT_TRUE(RunUntil([&] { return log.find(end) != log.npos; }));
        // Otherwise RunUntilNoted() in the next round would be content with an old note.
        Noted.clear();
    }
    // The callback writes to the local log, so it has to go before that string does.
    zub::LogConsole::Unsubscribe(logging);
    EXPECT_THAT(log, testing::Not(testing::HasSubstr("secret")));
}

/*
 * Runs single calls to the game server with no box around them, and checks the outcome kept in
 * WwwRun, the repeated tries, and the address and headers sent. Run starts the routine of the one
 * WwwCall, plays frames until it is done and hands back the run for reading. Server address,
 * endpoint and session are set before a request is generated, as generating is what puts them
 * together.
 */
#include "CallFixture.h"
#include "client/LoginInfo.h"
#include "net/www/WwwCall.h"

using namespace quelt;
using platform::Object;
using platform::WebPairs;

namespace {

class ConfiguredCall : public CallFixture {
protected:
    ConfiguredCall() {
        Call = Object::Make("Call")->Add<WwwCall>();
        Call->settings = std::make_shared<WwwQueltSettings>();
        Call->endpoint = "/Deck/Save";
        // Keeps the time out of the address, so that whole addresses can be compared. The test of
        // parameters turns it on again.
        Call->addTimestamp = false;
    }
    // Longer frames let timeouts and pauses go by in fewer steps. If the routine does not finish,
    // the test is marked as failed but the unfinished run is still returned.
    std::shared_ptr<WwwRun> Run(WwwGenerator request, double frameSeconds = 0.01) {
        const auto run = std::make_shared<WwwRun>(std::move(request));
        const zub::RoutineHandle routine = Call->StartRoutine(Call->RunWww(run));
        EXPECT_TRUE(RunUntil([&] { return routine.IsDone(); }, frameSeconds));
        return run;
    }

    platform::Handle<WwwCall> Call;
};

} // namespace

TEST_F(ConfiguredCall, TellsWhatCameOfIt) {
    struct Case {
        int Status;
        std::string Body;
        bool IsGood;
        std::string Words;
    };
    // Of these only 200 is good, not even 201. TextOrError drops a leading EX and the spaces
    // around the words, so "EX Saved " becomes "Saved", while Text keeps the body untouched. For
    // 403 the name of the status takes the place of the body.
    for (const Case& expected :
         {Case{200, "EX Saved ", true, "Saved"}, Case{201, "Made", false, "Made"},
          Case{500, "EXNo such deck", false, "No such deck"}, Case{403, "Go away", false, "403 Forbidden"}}) {
        Answer("/Deck/Save", {expected.Status, expected.Body});
        const auto run = Run(Call->Generate("a=1"));
        EXPECT_EQ(run->ResponseCode, expected.Status);
        EXPECT_EQ(run->IsGood(), expected.IsGood) << expected.Status;
        EXPECT_EQ(run->TextOrError(), expected.Words);
        EXPECT_EQ(run->Text, expected.Body);
    }
    QueltClientConfig::SetGameServerUrl("http://127.0.0.1:1");
    const auto run = Run(Call->Generate());
    EXPECT_TRUE(run->IsDone);
    EXPECT_EQ(run->ResponseCode, WwwRun::NoReply);
    EXPECT_NE(run->TextOrError(), "");
}

TEST_F(ConfiguredCall, ASilentServerIsAskedAgainAfterEverLongerPauses) {
    Answer("/Deck/Save", {0});
    Call->timeout = 10;
    // maxRetries counts all tries, the first included. One try lasts its timeout of 10 seconds;
    // three last 10 + 1 + 10 + 4 + 10 = 35, with pauses of 1 and 4 seconds between them.
    for (const auto& [retries, seconds] : {std::pair(1, 10), {3, 10 + 1 + 10 + 4 + 10}}) {
        Call->maxRetries = retries;
        const double start = Clock.Time();
        const auto run = Run(Call->Generate(), 0.1);
        EXPECT_EQ(run->TryCount, retries);
        EXPECT_EQ(run->ResponseCode, WwwRun::TimedOut);
        EXPECT_EQ(run->TextOrError(), "Timeout");
        EXPECT_NEAR(Clock.Time() - start, seconds, 1);
    }
    // Zero sets no limit: after 600 frames of half a second, 300 seconds in all, the call is still
    // trying and takes the answer once there is one.
    Call->maxRetries = 0;
    const auto run = std::make_shared<WwwRun>(Call->Generate());
    const zub::RoutineHandle routine = Call->StartRoutine(Call->RunWww(run));
    Frames(600, 0.5);
    EXPECT_GT(run->TryCount, 5);
    Answer("/Deck/Save", {200, "At last"});
    EXPECT_TRUE(RunUntil([&] { return routine.IsDone(); }, 0.1));
    EXPECT_EQ(run->Text, "At last");
}

TEST_F(ConfiguredCall, TellsTheGameServerWhoAsks) {
    const auto session = Object::Make("Session")->Add<LoginInfo>();
    Answer("/Deck/Save", {200});
    Run(Call->GenerateJson("{}"));
    // Without a login neither header is sent, not even an empty one.
    EXPECT_EQ(Asked().back().Headers.count("auth") + Asked().back().Headers.count("coreversion"), 0u);

    session->RecordLogin("Marla", "secret token", "7");
    Run(Call->GenerateJson(R"({"name": "Nine Bells"})", {{"Content-Type", "text/plain"}}));
    const ServedRequest asked = Asked().back();
    EXPECT_EQ(asked.Method, "POST");
    EXPECT_EQ(asked.Body, R"({"name": "Nine Bells"})");
    EXPECT_EQ(asked.Headers.find("auth")->second, "secret token");
    EXPECT_EQ(asked.Headers.find("coreversion")->second, "69");
    // The type given by the caller gives way to that of JSON.
    EXPECT_EQ(asked.Headers.find("content-type")->second, "application/json");
    // The token is escaped in the address, where its space becomes %20, but goes into the header
    // as it is.
    EXPECT_EQ(Call->BuildUrl(), Server.Url() + "/Deck/Save?Auth=secret%20token&coreversion=69");
}

TEST_F(ConfiguredCall, PutsParametersIntoTheAddress) {
    Call->addTimestamp = true;
    // The time comes first, then the pairs in the order given, unsorted. An endpoint that has a
    // question mark already is continued with an ampersand, as below.
    EXPECT_EQ(Call->Generate(WebPairs{{"b", "1"}, {"a", "2"}}).url,
              Server.Url() + "/Deck/Save?ts=20240101120000&b=1&a=2");
    Call->endpoint = "/Deck/Save?kind=3";
    EXPECT_EQ(Call->Generate().url, Server.Url() + "/Deck/Save?kind=3&ts=20240101120000");

    Answer("/Form", {200});
    const platform::Www empty = WwwQueltSettings().Post(Server.Url() + "/Form", {});
    EXPECT_TRUE(RunUntil([&] { return empty.IsDone(); }));
    // A form without fields is still sent with a body, this one letter.
    EXPECT_EQ(Asked().back().Body, "A");
}

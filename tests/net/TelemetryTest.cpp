/*
 * Sends usage events, errors, traces and saved JSON to a local server and compares what arrives
 * with what was submitted. Next() walks through the server's record of requests by a running
 * number. A test must therefore take the requests in the order they arrive and skip none, or the
 * later checks look at the wrong one. Checks on the total at the end of a test show that nothing
 * else was sent.
 */
#include "net/diag/Telemetry.h"
#include "CallFixture.h"
#include "client/LoginInfo.h"
#include "foundation/Errors.h"
#include "net/diag/TelemetrySaver.h"
#include "net/diag/WwwJsonSaver.h"
#include "net/diag/ZubTelemetry.h"
#include "support/DeepList.h"

#include <nlohmann/json.hpp>

using namespace quelt;
using platform::Object;
using testing::HasSubstr;
using Json = nlohmann::ordered_json;

namespace {

class TelemetryTest : public CallFixture {
protected:
    TelemetryTest() {
        setenv("QUELT_TELEMETRY", Server.Url().c_str(), 1);
        for (const char* path : {"/TrackEvent", "/TrackError", "/Diagnostics/SaveTrace",
                                 "/Diagnostics/SaveEvent", "/Diagnostics/SaveJson"})
            Answer(path, {200, R"({"result": "ok"})"});
    }
    ~TelemetryTest() override { unsetenv("QUELT_TELEMETRY"); }
    // The next request that the server gets.
    ServedRequest Next() {
        const std::size_t number = ++taken_;
        EXPECT_TRUE(RunUntil([&] { return Asked().size() >= number; }));
        // If the request never came, at() throws here instead of handing out another one.
        return Asked().at(number - 1);
    }

private:
    std::size_t taken_ = 0;
};

} // namespace

TEST_F(TelemetryTest, SendsUsageEventsAsForms) {
    TrackUsage("StartGame", {{"platform", "Linux"}});
    const ServedRequest start = Next();
    EXPECT_EQ(start.Target, "/TrackEvent");
    // Without metrics a single metric_count=1 is sent. Given ones go out as metric_ and their own
    // name, in the order given.
    EXPECT_EQ(start.Body, "name=StartGame&platform=Linux&metric_count=1");
    TrackUsage("AiGameEnd", {}, {{"Count", 1}, {"Share", 0.5}});
    EXPECT_EQ(Next().Body, "name=AiGameEnd&metric_Count=1&metric_Share=0.5");
    ZubTelemetry::TrackError(std::make_exception_ptr(zub::Error("The table is gone")));
    EXPECT_THAT(Next().Body, HasSubstr("The%20table%20is%20gone"));

    // Without an address nothing is sent, so the server's count stays at the three requests taken
    // above.
    unsetenv("QUELT_TELEMETRY");
    TrackUsage("StartGame");
    Frames(20);
    EXPECT_EQ(Asked().size(), 3u);
}

TEST_F(TelemetryTest, AsksForTheRightToSendUntilItHasIt) {
    Answer("/Token", {200, R"({"token": )" + DeepList() + "}"});
    setenv("QUELT_TELEMETRY_TOKEN", (Server.Url() + "/Token").c_str(), 1);
    const auto telemetry = Object::Make("Telemetry")->Add<Telemetry>();
    // The component has read the address by now and goes on asking there, while the one made at
    // the end finds none set.
    unsetenv("QUELT_TELEMETRY_TOKEN");
    const auto session = Object::Make("Session")->Add<LoginInfo>();
    EXPECT_EQ(Next().Body, " ");
    // There is no token yet, so this event is dropped and not kept for later.
    telemetry->Submit("Lost", {});
    Answer("/Token",
           {200, Json{{"token", {{"sendUrl", Server.Url() + "/Events"}, {"auth", "right"}}}}.dump()});
    // The next try is expected to wait longer than these 8 s of game time.
    Frames(8, 1);
    EXPECT_FALSE(telemetry->HasToken());
    ASSERT_TRUE(RunUntil([&] { return telemetry->HasToken(); }, 0.1));
    Next();

    session->RecordLogin("Marla", "secret", "7");
    // Properties are a flat list of names and values in turn. "odd" has no value after it and is
    // left out, and 2.5 stays a number.
    telemetry->Submit("Bought", {"what", std::string("foil"), "price", 2.5, "odd"});
    const ServedRequest event = Next();
    EXPECT_EQ(event.Target, "/Events");
    EXPECT_EQ(event.Headers.find("authorization")->second, "right");
    const Json json = Json::parse(event.Body);
    EXPECT_EQ(json.at("event"), "Bought");
    // The user is the first argument of RecordLogin(), not the "7".
    EXPECT_EQ(json.at("userid"), "Marla");
    EXPECT_EQ(json.at("Platform"), "Linux");
    EXPECT_EQ(json.at("what"), "foil");
    EXPECT_EQ(json.at("price"), 2.5);
    EXPECT_FALSE(json.contains("odd"));
    telemetry->Submit("Twice", {"OS", std::string("mine")});

    // The next run of the program has it still.
    telemetry->Owner().Destroy();
    EXPECT_TRUE(Object::Make("Telemetry")->Add<Telemetry>()->HasToken());
    Frames(20);
    // Two requests for the token and "Bought" make three. Neither "Lost" nor "Twice" arrived, and
    // the new component did not ask for a token again.
    EXPECT_EQ(Asked().size(), 3u);
}

TEST_F(TelemetryTest, TracesAreSentWhileScreensChange) {
    TelemetrySaver::SaveTraceOnServer("No such card", "", "Board");
    Loop.Scenes().Define("Empty", [](platform::Scene&) {});
    // The scene is replaced right after the call, so the request must outlive the scene it was
    // made in.
    Open("Empty");
    const ServedRequest trace = Next();
    EXPECT_THAT(trace.Target, HasSubstr("/Diagnostics/SaveTrace?ts="));
    const Json json = Json::parse(trace.Body);
    EXPECT_THAT(json.at("message").get<std::string>(), testing::StartsWith("M:No such card | ST:"));
    // The fixed beginning takes 20 characters, so at least 41 come from the stack that is filled
    // in for the empty one.
    EXPECT_GT(json.at("message").get<std::string>().size(), 60u) << "the caller's own stack";
    EXPECT_EQ(json.at("properties").at("method"), "Board");
    EXPECT_EQ(json.at("properties").at("platform"), "Linux");

    // An event without properties is still sent unchanged, but an error is logged as well.
    TelemetrySaver::SaveEventOnServer({{"name", "Odd"}}, true);
    EXPECT_EQ(Next().Body, R"({"name":"Odd"})");
    ASSERT_EQ(Errors.size(), 1u);
    EXPECT_THAT(Errors[0], HasSubstr("Cannot find 'properties' field"));

    // The HTTP status is 200, yet "err" in the body makes it a failure.
    Answer("/Diagnostics/SaveJson", {200, R"({"result": "err", "message": "Too long"})"});
    WwwJsonSaver::SaveJsonOnServer("{}", "replay");
    EXPECT_EQ(Next().Body, "jsonstring=%7B%7D&storagepurpose=replay");
    // The saver goes away once its reply is dealt with, so the error can be checked after that.
    EXPECT_TRUE(RunUntil([] { return platform::FindAll<BackgroundSaver>().empty(); }));
    ASSERT_EQ(Errors.size(), 2u);
    EXPECT_THAT(Errors[1], HasSubstr("Error: Too long"));
}

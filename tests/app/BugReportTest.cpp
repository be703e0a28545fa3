// Faults as players report them, and what the log may hold of the players.
#include "client/LoginInfo.h"
#include "foundation/Logging.h"
#include "foundation/Settings.h"
#include "gamecontrol/saves/SaveGameRepository.h"
#include "GameFixture.h"
#include "net/diag/BugReporter.h"
#include "online/queue/RtQueueMan.h"
#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"
#include "platform/ui/TextMesh.h"
#include "ServerFirst.h"

#include <mutex>
#include <nlohmann/json.hpp>

using namespace platform;
using namespace quelt;
using standin::Failure;
using testing::AllOf;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;
using Json = nlohmann::json;

namespace {

// Everything that is logged, from before the game begins.
class WholeLog {
public:
    WholeLog() {
        // The callback holds this, so it must be unsubscribed before the text and its guard are
        // gone. The lock lets messages come from other threads.
        subscription_ = zub::LogConsole::Subscribe([this](auto message, auto stack, auto) {
            const std::lock_guard lock(guard_);
            text_.append(message).append("\n").append(stack).append("\n");
        });
    }
    ~WholeLog() { zub::LogConsole::Unsubscribe(subscription_); }

    std::string Text() {
        // Returns a copy made under the lock, so that callers can search it while more is being
        // logged.
        const std::lock_guard lock(guard_);
        return text_;
    }

private:
    std::mutex guard_;
    std::string text_;
    int subscription_;
};

// Bases are built in the order in which they stand here, so the log is listening and the server is
// there before GameFixture starts the game. They are also taken down after it. Another order would
// miss the first messages.
class BugReportTest : protected WholeLog, protected ServerFirst, public GameFixture {
protected:
    // No word of the cards.
    static constexpr const char* Password = "mosswood";

    BugReportTest() { IsWatched = false; }
    ~BugReportTest() override { zub::Settings::Close(); }

    // Signs in as Cora in two tries. The first answer has status 200 but breaks off after the
    // token, so it ends in a box that has to be closed; the failure is used up after one time, and
    // the second Return gets through. The broken answer gives the log a chance to quote the token,
    // which ExpectNoSecretsIn looks for later.
    void SignIn() {
        // At first comes half an answer, with a whole token in it.
        Server.AddFailure({.Address = "RemoteLogin",
                           .What = Failure::Refused,
                           .Times = 1,
                           .Status = 200,
                           .Sentence = R"({"login": {"token2": ")" + Server.TokenOf("Cora")});
        Click("Online");
        Wait("LoginTest3");
        Click("User");
        Type("Cora");
        Click("Password");
        Type(Password);
        PressKey(Key::Return);
        CloseBox("Told");
        PressKey(Key::Return);
        ASSERT_TRUE(Until([] { return LoginInfo::Instance()->IsLoggedIn(); }));
        Wait("PlayOnline2");
        PressKey(Key::Escape);
        Wait("LobbyScreen");
    }
    void CloseBox(const char* name) {
        ASSERT_TRUE(Until([&] { return IsShown(name); }));
        // Twenty frames of 0.05 make one second in which the box can settle before the key is
        // pressed.
        Frames(20, 0.05);
        PressKey(Key::Return);
        Frames(5, 0.05);
    }
    void OpenReporter() {
        Click("MenuButton");
        Frames(10, 0.05);
        Click("ReportBug");
        Frames(10, 0.05);
        ASSERT_TRUE(IsShown("BugReporter(Clone)"));
    }
    // What Until returns is not looked at. If no words come, the caller compares an empty text and
    // its own expectation fails.
    std::string Result() {
        TextMesh& result = Get<TextMesh>("Sending/Box/Text/Words");
        Until([&] { return !result.Text().empty(); });
        Frames(10, 0.05);
        return result.PlainText();
    }
    // Looks for three things: the password typed in SignIn, the token the server gave Cora, and
    // the token for telemetry.
    void ExpectNoSecretsIn(const std::string& text) {
        EXPECT_THAT(text, Not(HasSubstr(Password)));
        EXPECT_THAT(text, Not(HasSubstr(Server.TokenOf("Cora"))));
        EXPECT_THAT(text, Not(HasSubstr("standin-telemetry-token")));
    }
};

// Plays a few steps against the computer first, so that there is a saved game to send and a board
// to report from.
TEST_F(BugReportTest, OneFromTheBoardBringsLogAndSavedGame) {
    SignIn();
    PlayTheComputer();
    Click("MulliganDone");
    ASSERT_TRUE(WaitForQuestion());
    Frames(30, 0.05);
    Click("Pass");
    Frames(10, 0.05);
    // The game may warn of gold that is not spent.
    if (IsShown("Message")) Click("Message/Box/Buttons/Button2");
    ASSERT_TRUE(WaitForQuestion());

    OpenReporter();
    Type("My imp is gone");
    Click("Steps");
    Type("Attack with it");
    Click("Reporter");
    Type("Ann");
    IsWatched = true;
    // The place is taken once, before the first click, so that both clicks fall on the same spot
    // whatever the first one puts there. A double click must send a single report.
    const Vector2 send = MiddleOf(Find("Send"));
    Click(send);
    Click(send);
    EXPECT_EQ(Result(), "Bug ID is \"1\"");
    const auto requests = Server.Requests("AddBug");
    ASSERT_EQ(requests.size(), 1u);
    const Json report = Json::parse(requests[0].Body);
    EXPECT_EQ(report["issuedescription"], "My imp is gone");
    EXPECT_EQ(report["stepstoreproduce"], "Attack with it");
    EXPECT_EQ(report["bugsender"], "Ann");
    // The whole object is compared, so an additional entry fails too. The battleboard part belongs
    // to a report made during a battle; the one sent by DoSend in another test lacks it.
    EXPECT_EQ(report["customdata"], Json::parse(R"({"QueltBugReporterBattleboard": {"gameid": "local"},
                                                     "QueltBugReporterLogs": {"CoreVersion": 69}})"));
    EXPECT_THAT(report["systeminfo"].get<std::string>(), HasSubstr("\nmaxTextureSize:"));
    // The letters with which every JPEG begins.
    EXPECT_THAT(report["screenshot"].get<std::string>(), StartsWith("/9j/"));
    ASSERT_EQ(report["extrafiles"].size(), 2u);
    const std::string log = report["log"], savedGame = report["extrafiles"][0];
    // The first extra file must be the very text that the repository holds, and the log carries
    // the same text once more.
    EXPECT_EQ(savedGame, SaveGameRepository::LoadSnapshotsString(SaveGameRepository::VsAiAdress));
    EXPECT_THAT(savedGame, HasSubstr("\"MoveType\""));
    EXPECT_THAT(log, AllOf(HasSubstr("[battleboard] "), HasSubstr(savedGame)));

    ExpectNoSecretsIn(requests[0].Body);
    ExpectNoSecretsIn(Text());
    // The player's words go to the server but must not turn up in the log.
    EXPECT_THAT(Text(), Not(HasSubstr("My imp is gone")));

    Click("CloseSending");
    EXPECT_FALSE(IsShown("BugReporter(Clone)"));
    // After a report has been sent, the form keeps the name of its sender and forgets the issue.
    OpenReporter();
    EXPECT_EQ(Get<InputField>("Reporter").Text(), "Ann");
    EXPECT_EQ(Get<InputField>("Issue").Text(), "");
}

// Takes the game through a queue, a notification, a new deck and a logout, then searches the log
// for the body of each request that the server received.
TEST_F(BugReportTest, WhatPlayersSendIsNotLogged) {
    SignIn();
    RtQueueMan::Instance()->JoinQueue(OnlineGameType::Random30, std::nullopt, 0);
    // Notify is tried again until it returns more than 0, since joining the queue does not mean
    // that Cora can be reached at once.
    ASSERT_TRUE(Until([&] { return Server.Notify("Cora", "Hello") > 0; }));
    Click("Decks");
    ASSERT_TRUE(Until([&] { return IsShown("NewDeck"); }));
    Frames(20, 0.05);
    Click("NewDeck");
    ASSERT_TRUE(Until([&] { return IsShown("Gold Dragon"); }));
    Frames(20, 0.05);
    Click("Cards/Gold Dragon/Look");
    Frames(5, 0.05);
    Click("Add");
    Click("Shut");
    Click("Save");
    // Waits for the deck to reach the server rather than for something on the screen, so the
    // request is certain to be among those searched below.
    ASSERT_TRUE(Until([&] { return !Server.DecksOf("Cora").empty(); }));
    RtQueueMan::Instance()->LeaveQueue();
    LoginInfo::Instance()->RecordLogout();
    ASSERT_TRUE(Until([&] { return !Server.Requests("LeaveRealTimeQueue").empty(); }));

    ExpectNoSecretsIn(Text());
    // Empty bodies have to be passed over as well: searching for an empty string finds it at
    // position 0, which would count as logged.
    for (const standin::Request& request : Server.Requests()) {
        // Some calls send a single letter, for the sake of a body.
        EXPECT_TRUE(request.Body.size() < 2 || Text().find(request.Body) == std::string::npos)
            << request.Target;
    }
}

// Sends one filled form again and again, through answers that fail in different ways, and then
// calls it off. The tags in the text show whether it comes back just as it was typed.
TEST_F(BugReportTest, WhatWentWrongIsToldAndTheFormStaysFilled) {
    PlayTheComputer();
    OpenReporter();
    Type("Too <b>dark</b>");
    Click("Screenshot");
    Click("SystemInfo");
    // Each failure holds for one request, so every click on Send meets the next in the list. A
    // status of 200 is not enough for success: an answer with the result "err" must show its
    // message, here "Error: Full".
    const std::pair<Failure, const char*> failures[] = {
        {{.What = Failure::Refused, .Times = 1, .Sentence = "Back at <b>noon</b>."}, "Back at <b>noon</b>."},
        {{.What = Failure::Refused,
          .Times = 1,
          .Status = 200,
          .Sentence = R"({"result": "err", "message": "Full"})"},
         "Error: Full"},
        {{.What = Failure::Rubbish, .Times = 1}, "Error: Unable to parse result"},
        {{.What = Failure::Dropped, .Times = 1}, "Error: Server returned nothing"}};
    for (const auto& [failure, words] : failures) {
        Server.AddFailure(failure);
        Click("Send");
        // The tags in "Back at <b>noon</b>." must still be there in the plain text, so words from
        // the server are shown as they are and not taken as markup.
        EXPECT_THAT(Result(), AllOf(StartsWith("Error: "), HasSubstr(words)));
        Click("CloseSending");
        Frames(10, 0.05);
    }

    // Called off, by the button and with the whole window.
    Server.AddFailure({.What = Failure::Silent});
    // This failure has no number of times and stays until ClearFailures, so the sending hangs and
    // its button reads "Cancel". The first Escape ends the sending, the second closes the window.
    Click("Send");
    Frames(20, 0.05);
    EXPECT_EQ(Get<Button>("CloseSending").Text(), "Cancel");
    PressKey(Key::Escape);
    Frames(10, 0.05);
    PressKey(Key::Escape);
    Frames(10, 0.05);
    OpenReporter();
    EXPECT_EQ(Get<InputField>("Issue").Text(), "Too <b>dark</b>") << "closing the window throws nothing away";
    Click("Send");
    // The window is destroyed while its request is still open. The frames that follow let anything
    // left over run, and the check of Errors at the end would show it.
    Find("BugReporter(Clone)").Destroy();
    Server.ClearFailures();
    Frames(10, 0.05);

    OpenReporter();
    Type("Again");
    // In a new window both are switched on, so one click each takes them out, and the report must
    // hold null for them.
    Click("Screenshot");
    Click("SystemInfo");
    Click("Send");
    EXPECT_THAT(Result(), StartsWith("Bug ID is"));
    const Json report = Json::parse(Server.Requests("AddBug").back().Body);
    EXPECT_TRUE(report["screenshot"].is_null() && report["systeminfo"].is_null());
    EXPECT_THAT(Errors, IsEmpty());
}

TEST_F(BugReportTest, TheGameCanReportByItself) {
    const Handle<LoginInfo> anybody = LoginInfo::Instance();
    // A report needs no window: the routine runs on LoginInfo merely because some living object
    // has to carry it.
    anybody->StartRoutine(BugReporter::DoSend("It has stopped", false, "Watchdog"));
    ASSERT_TRUE(Until([&] { return !Server.Requests("AddBug").empty(); }));
    const Json report = Json::parse(Server.Requests("AddBug").at(0).Body);
    EXPECT_EQ(report["bugsender"], "Watchdog");
    EXPECT_EQ(report["issuedescription"], "It has stopped");
    EXPECT_THAT(report["systeminfo"].get<std::string>(), StartsWith("deviceModel:"));
    EXPECT_EQ(report["customdata"], Json::parse(R"({"QueltBugReporterLogs": {"CoreVersion": 69}})"));
    EXPECT_THAT(report["extrafiles"], IsEmpty());
}

TEST_F(BugReportTest, WithoutAnAddressTheWindowSaysSo) {
    PlayTheComputer();
    OpenReporter();
    EXPECT_FALSE(IsShown("NoAddress"));
    EXPECT_TRUE(Get<Button>("Send").IsInteractable());
    Click("Close");
    // The variable is removed between two openings of the window in the same game, so the second
    // one must look for the address anew instead of remembering it.
    unsetenv("QUELT_BUG_REPORTS");
    OpenReporter();
    EXPECT_TRUE(IsShown("NoAddress"));
    EXPECT_FALSE(Get<Button>("Send").IsInteractable());
    PressKey(Key::Escape);
    EXPECT_FALSE(IsShown("BugReporter(Clone)"));
}

} // namespace

// What bug reports are put together from.
#include "board/BattleboardUIController.h"
#include "client/IConsole.h"
#include "foundation/Logging.h"
#include "net/diag/AddBugRequest.h"
#include "net/diag/BugReportButton.h"
#include "net/diag/QueltBugReporterLogs.h"
#include "online/BoardReports.h"
#include "platform/core/DataFiles.h"
#include "platform/core/scene/Object.h"
#include "support/SceneFixture.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>
#include <thread>

using namespace platform;
using namespace quelt;
using testing::EndsWith;
using testing::HasSubstr;
using testing::StartsWith;
using Json = nlohmann::ordered_json;

namespace {

using DiagnosticsTest = SceneFixture;

TEST_F(DiagnosticsTest, TheLogKeepsTheLastWholeEntriesThatFit) {
    // Keeps the thousands of entries below off the console. The level is shared by the whole
    // program, so the last line of the test has to set it back.
    zub::LogConsole::PrintFrom(zub::LogLevel::Error);
    const QueltBugReporterLogs& logs = *Object::Make("Logs")->Add<QueltBugReporterLogs>();
    zub::ZubLogger::Log("one");
    EXPECT_EQ(logs.GetLogs(), "Start\none\n\n\n");

    for (int i = 0; i < 1000; ++i) zub::ZubLogger::Log("entry " + std::string(93, 'x'));
    EXPECT_LE(logs.GetLogs().size(), QueltBugReporterLogs::Room);
    // Each entry has 6 + 93 = 99 characters besides its line breaks. As only whole entries are
    // dropped, the unused room has to stay below about two of them.
    EXPECT_GE(logs.GetLogs().size(), QueltBugReporterLogs::Room - 200);
    EXPECT_THAT(logs.GetLogs(), StartsWith("\n\n"));

    // One that is too long for itself stays whole until the next one comes.
    const std::string giant(2 * QueltBugReporterLogs::Room, 'g');
    zub::ZubLogger::Log(giant);
    zub::ZubLogger::Log(giant);
    // The second giant has pushed out the first, and is kept whole although it is twice as long as
    // the room.
    EXPECT_EQ(logs.GetLogs(), giant + "\n\n\n");
    zub::ZubLogger::Log("two");
    EXPECT_THAT(logs.GetLogs(), EndsWith("\n\ntwo\n\n\n"));
    // Hardly more than "two" and its line breaks may be left, so the giant has to be gone entirely
    // and not cut to fit.
    EXPECT_LE(logs.GetLogs().size(), 20u);

    // Others log while it goes.
    std::thread other([] {
        for (int i = 0; i < 1000; ++i) zub::ZubLogger::Log("three");
    });
    // The component goes while the other thread may be in the middle of logging, so it has to stop
    // listening without a race. Nothing is compared afterwards; getting through is the test. The
    // reference logs must not be used from here on.
    Loop.Scenes().FindObject("Logs")->Destroy();
    Frame();
    other.join();
    zub::LogConsole::PrintFrom(zub::LogLevel::Info);
}

TEST_F(DiagnosticsTest, ReportsAreJoined) {
    AddBugRequest request{"Ann", "Gone", ""};
    request.reports = {{.Name = "Log", .Logs = {"a", "b"}},
                       {.Name = "Game", .Values = {{"id", 7}}},
                       {.Name = "Game", .Values = {{"id", "local"}}},
                       {.Name = "Game", .Logs = {""}, .ReportType = DiagnosticReportType::File},
                       // Half a letter: the report must go out all the same.
                       {.Name = "Game", .Logs = {"file\xC3"}, .ReportType = DiagnosticReportType::File}};
    const Json json = Json::parse(request.ToJson());
    // The logs of all reports are joined by line breaks, those of files too: a, b, an empty one
    // and file, where the empty one leaves the blank line. Files are also listed one by one in
    // extrafiles. The lone byte C3 is not valid UTF-8, on which the JSON library throws by
    // default, so it is replaced by U+FFFD.
    EXPECT_EQ(json["log"], "a\nb\n\nfile\uFFFD");
    EXPECT_EQ(json["extrafiles"], Json({"", "file\uFFFD"}));
    // Reports of the same name share one object, and the later value wins: "local" replaces 7.
    EXPECT_EQ(json["customdata"], Json::parse(R"({"Game": {"id": "local"}})"));
    std::string names;
    // ordered_json keeps the fields in the order in which they were written, so this compares
    // their order as well as their names.
    for (const auto& [name, value] : json.items()) names += name + " ";
    EXPECT_EQ(names,
              "platform product version coreVersion gameid issuedescription stepstoreproduce systeminfo "
              "customdata log dataprovider bugsender screenshot extralogfile extrafiles ");
    // Fields without a value are present as null and not left out.
    EXPECT_TRUE(json["screenshot"].is_null() && json["systeminfo"].is_null() && json["gameid"].is_null());
}

TEST_F(DiagnosticsTest, TheSavedGameIsTheOneOnTheBoard) {
    using QueltServerCore::GameType;
    struct Case {
        GameType Type;
        bool IsDebug;
        std::string Game;
    };
    BattleboardUIController& board = *Object::Make("Board")->Add<BattleboardUIController>();
    QueltBugReporterAiSaveFile& reporter = *Object::Make("Report")->Add<QueltBugReporterAiSaveFile>();
    reporter.battleboardUI = board;
    // An AI game is saved under another name while it is being debugged. A realtime game has no
    // save to report, so its text is empty in both checks.
    for (const Case& one :
         {Case{GameType::AI, false, "lastvsaigame"}, Case{GameType::AI, true, "lastdebugvsaigame"},
          Case{GameType::Campaign, false, "IntermediateCampaign_save"},
          Case{GameType::Realtime, false, ""}}) {
        board.gameType = one.Type;
        board.AIDebugMode = one.IsDebug;
        const std::string file = "gamestates/game_" + one.Game;
        // Each file holds its own name, so reading the wrong one would show. It is deleted within
        // the round, and the report then still has one entry, an empty one, or at(0) would throw.
        DataFiles::Shared().Write(file, one.Game);
        EXPECT_EQ(reporter.GetReport()->Logs.at(0), one.Game);
        DataFiles::Shared().Delete(file);
        EXPECT_EQ(reporter.GetReport()->Logs.at(0), "");
    }
}

// Starts open and really toggles, so a click too many would be noticed.
struct OpenConsole : Component, IConsole {
    bool IsConsoleActive() const override { return isOpen; }
    void ToggleConsole() override { isOpen = !isOpen; }
    bool isOpen = true;
};

TEST_F(DiagnosticsTest, TheConsoleMakesWayForTheReport) {
    const auto console = Object::Make("Console")->Add<OpenConsole>();
    ConsoleBugReportButton& button = *Object::Make("Button")->Add<ConsoleBugReportButton>();
    button.console = console;
    button.bugReporterPrefab = Object::Make("Window");
    // The second click finds the console closed and must leave it so. A button that toggled on
    // every click would open it again.
    for (int i = 0; i < 2; ++i) button.BugReportButtonClick();
    EXPECT_FALSE(console->isOpen);
    EXPECT_TRUE(Loop.Scenes().FindObject("Window(Clone)"));
}

} // namespace

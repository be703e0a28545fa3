// The tools for developers, over the real game.
#include "ai/LegalMoves.h"
#include "board/BattleboardUIController.h"
#include "cards/DeckStruct.h"
#include "cards/XmlLoaders.h"
#include "client/IOverlayManager.h"
#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "devtools/console/Console.h"
#include "devtools/console/DebugGames.h"
#include "devtools/overlay/Indicators.h"
#include "foundation/Logging.h"
#include "foundation/Settings.h"
#include "gamecontrol/BattleboardStartPoint.h"
#include "gamecontrol/saves/AiDecks.h"
#include "gamecontrol/saves/SaveGameRepository.h"
#include "GameFixture.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Label.h"
#include "platform/ui/TextMesh.h"
#include "ServerFirst.h"

#include <mutex>
#include <thread>

using namespace platform;
using namespace quelt;
using QueltServerCore::GameContext;
namespace LegalMoves = QueltServerCore::LegalMoves;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using zub::ZubLogger;
using zub::diag::Console;

namespace {

// The key that opens and closes the console. It stands for a printable character, which is why
// PressConsoleKey sends a typed letter along with it.
constexpr Key consoleKey{'`'};

// ServerFirst comes first among the bases, so it is built before GameFixture and destroyed after
// it. The game therefore finds the server from its start to its end.
class DevtoolsTest : protected ServerFirst, public GameFixture {
protected:
    DevtoolsTest() { IsWatched = false; }
    ~DevtoolsTest() override { zub::Settings::Close(); }

    // Goes from the lobby through the sign-in screen and back to the lobby. The login is waited
    // for on its own before the next screen is, so a refused password fails there. A failed
    // assertion ends only this function, not the test.
    void SignIn(const char* name, const char* password) {
        Click("Online");
        Wait("LoginTest3");
        Click("User");
        // Emptied first, so that nothing from an earlier sign-in stands before the name. One test
        // signs in twice.
        Get<InputField>("User").SetText("");
        Type(name);
        Click("Password");
        Type(password);
        PressKey(Key::Return);
        ASSERT_TRUE(Until([] { return LoginInfo::Instance()->IsLoggedIn(); }));
        Wait("PlayOnline2");
        PressKey(Key::Escape);
        Wait("LobbyScreen");
    }
    // As the key does that opens it: it also types its letter.
    void PressConsoleKey() {
        InputEvent letter{InputEvent::Kind::TextTyped};
        letter.Text = "`";
        // The letter is prepared before the key is pressed, so both belong to one press. If it
        // stayed in the input line, the command typed next would begin with it and not be known.
        Prepare(letter);
        PressKey(consoleKey);
        Frames(2, 0.02);
    }
    // The order matters: the console is asked for its state only when its object is on the screen,
    // as players without one have nothing to ask.
    bool IsOpen() { return IsShown("Console(Clone)") && Find<Console>()->IsConsoleActive(); }
    // Runs a line as if typed. The three long frames, 0.9 seconds together, give the commands time
    // to run and their output time to reach the log on the screen.
    void Enter(const std::string& line) {
        Type(line);
        PressKey(Key::Return);
        Frames(3, 0.3);
    }
    std::string Log() { return Get<TextMesh>("Log").PlainText(); }

    // Searches by type, next to the inherited search by name. A member called Find hides the one
    // of the base class, so the using-declaration below is needed to keep both.
    template <class T>
    static Handle<T> Find() {
        return platform::Find<T>();
    }
    using GameFixture::Find;
};

TEST_F(DevtoolsTest, DevelopersHaveAConsoleOnEveryScreen) {
    SignIn("Dan", "ninebells");
    PressConsoleKey();
    ASSERT_TRUE(IsOpen());
    Enter("help");
    EXPECT_THAT(Log(), AllOf(HasSubstr("Input help"), HasSubstr("\tAvatar\n"), HasSubstr("\tServer\n")));
    // One line with three commands, parted by "|" and ";". The blank in "Gold Dragon" belongs to
    // the argument, and playmat without an argument lists the names it would take.
    Enter("avatar Gold Dragon|version; playmat");
    EXPECT_EQ(LoginInfo::Instance()->Profile().UserAvatar, "Gold Dragon");
    EXPECT_THAT(Log(),
                AllOf(HasSubstr("Core version: 69"), HasSubstr("Possible playmat names: good1, good2")));
    KeepPicture("console-lobby");

    // History: the newest first, and round.
    PressKey(Key::Up);
    // The first press brings back the whole line with its three commands, the second the line
    // before it, "help". History keeps lines and not single commands.
    PressKey(Key::Up);
    EXPECT_EQ(Get<InputField>("Command").Text(), "help");
    PressKey(Key::Down);
    EXPECT_EQ(Get<InputField>("Command").Text(), "avatar Gold Dragon|version; playmat");
    Get<InputField>("Command").SetText("");

    // Of secrets only the word is logged, wherever they are typed.
    const std::string session = "Dan&" + Server.TokenOf("Dan") + "&4";
    Enter("Login " + session);
    EXPECT_THAT(Log(), AllOf(HasSubstr("Input Login\n"), Not(HasSubstr(Server.TokenOf("Dan")))));
    // The report has a list of lines of its own beside the text on the screen, so it is searched
    // for the token as well.
    const auto report = Find<Console>()->GetReport();
    EXPECT_THAT(report->Logs, testing::Each(Not(HasSubstr(Server.TokenOf("Dan")))));

    // A slip of the finger leaves the screen as it is.
    Enter("screen Loby");

    PressKey(Key::Escape);
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(Nav2Manager::Instance()->TopItem().Name, "LobbyScreen");
    EXPECT_THAT(Errors, ElementsAre(HasSubstr("App version: ")));
}

TEST_F(DevtoolsTest, OnTheBoardKeysStayInTheConsole) {
    SignIn("Dan", "ninebells");
    PlayTheComputer();
    Click("MulliganDone");
    ASSERT_TRUE(WaitForQuestion());
    // New cards go to whose turn it is. The computer may begin, and ask something in its turn.
    while (Board().State().ResolvingTriggers() ||
           Board().State().InitiativePlayerId() != Board().GameDetails()->localPlayerId) {
        // The open question is taken away first, because the move goes straight to the board and
        // not through the answer.
        Board().Answers.Take();
        Board().ExecuteMove(LegalMoves::First(GameContext(Board().State())));
        ASSERT_TRUE(WaitForQuestion());
    }
    // A function and not a value, since each call reads the state anew. A player taken once would
    // not show what the commands change later.
    const auto me = [this] { return Board().State().GetPlayer(Board().GameDetails()->localPlayerId); };
    const std::size_t log = Board().State().Log().size();
    const std::size_t hand = Cards("Player.Hand").size();
    PressConsoleKey();
    ASSERT_TRUE(IsOpen());
    // "e" ends the turn, "p" passes.
    Type("ep");
    // A log of the same length shows that neither letter has reached the board as a move.
    EXPECT_EQ(Board().State().Log().size(), log);
    // The two letters have landed in the input line. Left there, the next command would read
    // "epset gold 7".
    Get<InputField>("Command").SetText("");
    Enter("set gold 7");
    EXPECT_EQ(me().Gold, 7);
    Enter("cc fire_spirit, Fire Spirit");
    Enter("Draw 2;set gold;draw;play");
    // Counted against the hand before the console was opened: with five cards then, seven are
    // waited for. The incomplete commands in the same line must not spoil that number.
    EXPECT_TRUE(Until([&] { return Cards("Player.Hand").size() == hand + 2; }));
    KeepPicture("console-board");
    PressConsoleKey();
    EXPECT_FALSE(IsOpen());

    // A fault ends its command only.
    PressConsoleKey();
    Enter("throw");
    Enter("set gold 2");
    EXPECT_EQ(me().Gold, 2);
    PressConsoleKey();
    // Takes the one error of the thrown fault and empties the list in the same step. The check at
    // the end of the test thus speaks only of what happens afterwards.
    EXPECT_THAT(std::exchange(Errors, {}), testing::SizeIs(1));

    // The game goes on.
    ASSERT_TRUE(WaitForQuestion());
    EXPECT_TRUE(FindCard("Player.Hand", "fire_spirit"));
    Click("Pass");
    Frames(10, 0.05);
    // Whether passing asks for confirmation depends on the state of the game, so the message is
    // answered only when it is there.
    if (IsShown("Message")) Click("Message/Box/Buttons/Button2");
    EXPECT_TRUE(WaitForQuestion());
    EXPECT_THAT(Errors, IsEmpty());
}

TEST_F(DevtoolsTest, DecksComeFromTheConsole) {
    SignIn("Dan", "ninebells");
    Click("Decks");
    ASSERT_TRUE(Until([&] { return IsShown("NewDeck"); }));
    // The button is shown before the screen has come to rest, so a second passes before the click.
    Frames(20, 0.05);
    Click("NewDeck");
    ASSERT_TRUE(Until([&] { return IsShown("Gold Dragon"); }));
    Frames(20, 0.05);
    PressConsoleKey();
    Enter("load " + QueltServerCore::DeckShareText::Write(
                        {{"gold_dragon", QueltServerCore::DeckItem::VARIANT_REGULAR, 2}}));
    // The loaded deck shows as an entry named after the card, though the command was given its id.
    EXPECT_TRUE(GameFixture::Find("List/Viewport/Content").Child("Gold Dragon"));
    KeepPicture("console-deck");
    EXPECT_THAT(Errors, IsEmpty());
}

TEST_F(DevtoolsTest, ADebugGameGoesOnSomeMovesEarlier) {
    SignIn("Dan", "ninebells");
    PressConsoleKey();
    Enter("newgame");
    PressConsoleKey();
    Wait("PlayScreen");
    // Either may come first, as the computer may begin. The wait has a longer limit of 60, since a
    // whole game has to be set up.
    ASSERT_TRUE(Until([this] { return IsShown("GoOn") || Board().Answers.IsOpen(); }, 60));
    EXPECT_TRUE(Find<BattleboardUIController>()->AIDebugMode);
    // Reads the saved game anew at each call, so the count follows what has really been stored and
    // not what the board shows.
    const auto saved = [] { return SaveGameRepository::LoadGame(DebugGames::Key)->GameMoves.Moves.size(); };
    // Four saved moves at least, so that going back three still leaves one.
    while (saved() < 4) {
        // The game stops either at the GoOn button or at a question to the player. A question is
        // answered with the first legal move; which one it is does not matter here.
        if (IsShown("GoOn"))
            Click("GoOn");
        else if (Board().Answers.Take())
            Board().ExecuteMove(LegalMoves::First(GameContext(Board().State())));
        Frames(5, 0.05);
        // Frames pass time in the game only. The short real sleep lets other threads get on with
        // their work between two looks.
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // Noted before leaving, because the loop may end with more than four. With five saved moves,
    // two have to remain after "resume 3".
    const std::size_t moves = saved();
    Nav2Manager::Instance()->PopScreen();
    Wait("LobbyScreen");
    PressConsoleKey();
    // Without a number the command does nothing but complain: the lobby stays, and no error is
    // logged.
    Enter("resume x");
    EXPECT_EQ(Nav2Manager::Instance()->TopItem().Name, "LobbyScreen");
    Enter("resume 3");
    Wait("PlayScreen");
    EXPECT_EQ(saved(), moves - 3);
    EXPECT_THAT(Errors, IsEmpty());
}

TEST_F(DevtoolsTest, PlayersHaveNoConsole) {
    SignIn("Dan", "ninebells");
    EXPECT_TRUE(IsShown("ConsoleButton(Clone)"));
    PressConsoleKey();
    // Signs out, which takes the console away while it still works on the line.
    Enter("server " + Server.Url() + "|help");
    EXPECT_FALSE(IsShown("Console(Clone)"));
    EXPECT_FALSE(IsShown("ConsoleButton(Clone)"));
    // Takes back the address that the server command has set.
    QueltClientConfig::SetGameServerUrl({});

    SignIn("Ann", "lamplight");
    // Time for a console to turn up if it were going to. Looking for it at once would prove
    // little.
    Frames(30, 0.05);
    PressConsoleKey();
    EXPECT_FALSE(IsShown("Console(Clone)"));
    EXPECT_THAT(Errors, IsEmpty());
}

// The button for reports has to obey several switches: the setting of the player, the overlay as a
// whole, a game that is only watched, and its own switch. Each is turned by itself while the
// others allow the button.
TEST_F(DevtoolsTest, TheButtonForReportsFollowsTheSetting) {
    Click("Settings");
    Wait("SettingsScreen");
    EXPECT_FALSE(IsShown("ReportButton(Clone)"));
    Click("BugReporter");
    Frames(2, 0.05);
    EXPECT_FALSE(IsShown("RAMIndicator(Clone)")) << "which is for developers";
    PressKey(Key::Escape);
    Wait("LobbyScreen");
    KeepPicture("report-button");
    Click("ReportButton(Clone)");
    Frames(20, 0.05);
    EXPECT_TRUE(IsShown("BugReporter(Clone)"));
    PressKey(Key::Escape);
    Frames(5, 0.05);

    const auto overlay = Find<IOverlayManager>();
    overlay->ToggleOverlay(false);
    EXPECT_FALSE(IsShown("ReportButton(Clone)"));
    overlay->ToggleOverlay(true);
    EXPECT_TRUE(IsShown("ReportButton(Clone)"));
    // Who only watches a game sees nothing else.
    const AiDecks decks = AiDecks::Of({"gorm", "muse"}, {"gorm", "muse"}, {});
    // The generator gets a fixed seed, so decks and order of cards are the same in each run.
    StartBattleboardDetails game =
        LocalGame::StartUnsaved(zub::ZubRandom(7), LocalGame::AgainstAi({}, decks.Player, decks.Computer),
                                std::make_shared<QueltServerCore::OrvelXmlLoader>());
    game.StreamingMode = true;
    // An opponent whose input does nothing. The game stays where it is while the buttons are
    // looked for.
    game.oppInput = [](const auto&, auto&, const auto&, const auto&) {};
    BattleboardStartPoint::PushBoard(std::move(game));
    Wait("PlayScreen");
    // The details are there only once the board has begun its game. Before that, a missing button
    // would not prove that watching hides it.
    EXPECT_TRUE(Until([&] { return Board().GameDetails() != nullptr; }));
    EXPECT_FALSE(IsShown("ReportButton(Clone)"));
    Nav2Manager::Instance()->PopScreen();
    Wait("LobbyScreen");
    // Nobody has turned the button on again. Leaving the watched game is enough to bring it back.
    EXPECT_TRUE(IsShown("ReportButton(Clone)"));

    overlay->SetReportBugButtonEnabled(false);
    EXPECT_FALSE(IsShown("ReportButton(Clone)"));
}

// Needs neither server nor login, because the tests put the parts of the overlay into the scene
// themselves.
class LogConsoleTest : public GameFixture {};

TEST_F(LogConsoleTest, ShowsTheNewestLinesOfAllThreads) {
    // Until the last line of the test only exceptions are printed. The console in the game still
    // gets every line, as the checks show.
    zub::LogConsole::PrintFrom(zub::LogLevel::Exception);
    Console& console = Put("overlay/Console").Need<Console>();
    console.ToggleConsole();
    EXPECT_FALSE(console.IsConsoleActive()) << "nobody has allowed it";
    console.canBeOpened = [] { return true; };
    // The thread is joined at once, so its 600 lines come from elsewhere but stand before the
    // warning in a fixed order.
    std::thread([] {
        for (int i = 0; i < 600; ++i) ZubLogger::Log("line {0}", i);
    }).join();
    ZubLogger::LogWarning("<b>odd</b>");
    ZubLogger::LogError(std::string(40'000, 'x'));
    ZubLogger::LogException(std::make_exception_ptr(std::runtime_error("broken")));
    // The lines of other threads reach the console during frames, so it gets two before it is
    // asked.
    Frames(2, 0.5);
    const auto logs = console.GetReport()->Logs;
    ASSERT_EQ(logs.size(), Console::maxLines);
    // 600 lines and three more make 603. The console keeps the newest 500, so the first 103, from
    // 0 to 102, are gone. The warning then stands at 600 - 103 = 497, followed by the error and
    // the exception.
    EXPECT_EQ(logs.front(), "line 103");
    EXPECT_EQ(logs[497], "Warning: <b>odd</b>");
    EXPECT_THAT(logs.back(), AllOf(HasSubstr("Exception: "), HasSubstr("broken"), HasSubstr("\nStack:\n")));

    console.ToggleConsole();
    ZubLogger::LogWarning("<b>odd</b>");
    Frames(2, 0.5);
    const TextMesh& shown = Get<TextMesh>("Log");
    EXPECT_THAT(shown.Text(), HasSubstr("<color=#FFEB04FF>"));
    // The tags in the message are shown as they were written and do not turn into bold type,
    // although the console colours the line with tags of its own.
    EXPECT_TRUE(shown.PlainText().ends_with("<b>odd</b>\n"));
    // The error alone has 40,000 characters. The text on the screen has to be cut well below that,
    // whatever the report keeps.
    EXPECT_LT(shown.PlainText().size(), 17'000u);
    zub::LogConsole::PrintFrom(zub::LogLevel::Info);
}

TEST_F(LogConsoleTest, MemoryIsToldWithItsShare) {
    RAMIndicator& memory = Put("overlay/RAMIndicator").Need<RAMIndicator>();
    memory.Show(512, 4096);
    // 512 of 4096 is an eighth, written with two decimals.
    EXPECT_EQ(memory.ramCountMBText->Text() + " " + memory.ramPercentMBText->Text(), "512MB 12.50%");
}

} // namespace

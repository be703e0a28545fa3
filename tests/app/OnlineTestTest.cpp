// Computer players that play online games by themselves.
#include "client/LoginInfo.h"
#include "devtools/onlinetest/OnlineTestController.h"
#include "GameFixture.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Label.h"
#include "ServerFirst.h"

namespace {

using namespace quelt;
using platform::Handle;
using platform::Object;
using standin::Failure;
using testing::HasSubstr;
using testing::Not;

// Runs the computer players against the test server and follows them mainly through the text of
// their log, since they act without being clicked. The server is the first base and so outlives
// the game.
class OnlineTestTest : protected ServerFirst, public GameFixture {
protected:
    using Bot = Handle<OnlineTestController>;

    OnlineTestTest() { IsWatched = false; }
    ~OnlineTestTest() override { LoginInfo::Instance()->RecordLogout(); }

    void SignIn(const char* name, const char* id) {
        LoginInfo::Instance()->RecordLogin(name, Server.TokenOf(name), id);
    }
    // Signs in before the screen opens, because the player looks for games at once and does so
    // under the recorded login.
    Bot StartAnn() {
        SignIn("Ann", "1");
        Nav2Manager::Instance()->PushScreen("OnlineTest");
        Wait("OnlineTest");
        return platform::Find<OnlineTestController>();
    }
    // The second player is asked first.
    int StartGame() { return Server.StartGame("Bob", "Ann", {.IsAsync = true, .Seed = 7}); }
    static std::string LinesOf(const Bot& bot) { return bot->logText->Text(); }
    // Searches the whole log up to now, so a line from an earlier game counts too. Use it for
    // words that have not appeared before.
    bool Says(const Bot& bot, const std::string& words, double seconds = 10) {
        return Until([&] { return LinesOf(bot).find(words) != std::string::npos; }, seconds);
    }
};

TEST_F(OnlineTestTest, TwoOfThemPlayAGameByTurnsToItsEnd) {
    const int game = StartGame();
    const Bot ann = StartAnn();
    // Ann's game must have started before the login changes to Bob below, or her player would open
    // it as Bob.
    ASSERT_TRUE(Says(ann, "Game started"));
    KeepPicture("onlinetest");
    // Who plays is asked only when a game is opened.
    SignIn("Bob", "2");
    // The copy goes under the same parent, so two players run side by side in one program, each
    // with its own log.
    const Handle<Object> content = Copy(ann->Owner().Parent(), ann->Owner().Parent()->Parent());
    const Bot bob = content->InChildren<OnlineTestController>();
    // A whole game needs far longer than the usual 10 seconds. Both logs are printed on failure,
    // as either player may be the one that is stuck.
    ASSERT_TRUE(Says(ann, "Game ended: winner - ", 120)) << LinesOf(ann) << "\n\n" << LinesOf(bob);
    EXPECT_TRUE(Says(bob, "Game ended: winner - "));
    EXPECT_THAT(Server.StateOf(game), Not(HasSubstr("\"winner\":null")));
    EXPECT_GT(Server.MovesOf(game).size(), 20u);
}

TEST_F(OnlineTestTest, ItIsPausedGivesUpAndLooksOn) {
    StartGame();
    // Only the first list of moves is unreadable, so the player resets once and then gets into the
    // same game.
    Server.AddFailure({.Address = "/Game/ListMoves", .What = Failure::Rubbish, .Times = 1});
    const Bot ann = StartAnn();
    ASSERT_TRUE(Says(ann, "Game reset on: ")); // it could not be read
    ASSERT_TRUE(Says(ann, "Game started"));
    Click("Pause");
    // The button names what the next click will do, not the present state.
    EXPECT_EQ(Get<platform::Button>("Pause").Text(), "Resume Ai");
    Click("Pause");
    EXPECT_EQ(Get<platform::Button>("Pause").Text(), "PauseAi");
    EXPECT_TRUE(Says(ann, "Making a move"));
    Click("Concede");
    EXPECT_TRUE(Says(ann, "Game ended: winner - Bob. Reason: Concede", 20)) << LinesOf(ann);
    // After the end it goes back to searching and holds no game state any more.
    EXPECT_TRUE(LinesOf(ann).ends_with("Looking for game"));
    EXPECT_FALSE(ann->State());
}

TEST_F(OnlineTestTest, SomebodyHasToSignIn) {
    Nav2Manager::Instance()->PushScreen("OnlineTest");
    Wait("OnlineTest");
    Click("Reset");
    Wait("LoginTest3");
    // Writes straight into the fields, so focus and keys play no part here.
    Get<platform::InputField>("User").SetText("Ann");
    Get<platform::InputField>("Password").SetText("lamplight");
    Click("SignIn");
    Wait("OnlineTest");
    EXPECT_TRUE(Says(platform::Find<OnlineTestController>(), "Looking for game"));
    // Looks at the screen just below the top: the sign-in screen must not be left there.
    EXPECT_EQ(std::next(Nav2Manager::Instance()->Stack().rbegin())->Name, "LobbyScreen");
}

TEST_F(OnlineTestTest, ItOpensTheLastGameThatWaitsButNoDraft) {
    Server.StartDraft("Ann", "Bob", true);
    const Bot ann = StartAnn();
    // Gives the player time to find the draft wrongly, since a missing line proves nothing right
    // away. The game started afterwards shows that it was still searching.
    Rest(50);
    EXPECT_THAT(LinesOf(ann), Not(HasSubstr("Game found")));
    StartGame();
    EXPECT_TRUE(Says(ann, "Game started", 20));
}

} // namespace
